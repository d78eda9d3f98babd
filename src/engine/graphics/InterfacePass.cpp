#include "engine/graphics/InterfacePass.h"

#include <GLES3/gl3.h>

#include <string>

#include "engine/data/Texture.h"
#include "engine/graphics/GlContext.h"
#include "engine/graphics/Shaders.h"

namespace {

constexpr int ShapesWidth = 768, TexelsPerShape = 12;  // 64 shapes in a row of the texture
constexpr int ShapesHeight = int(Triangles::MostShapes) * TexelsPerShape / ShapesWidth;

enum Unit { PictureUnit, LetterUnit, ShapeUnit };

GLuint NewTexture(int unit) {
  GLuint id = 0;
  glGenTextures(1, &id);
  glActiveTexture(GLenum(GL_TEXTURE0 + unit));
  glBindTexture(GL_TEXTURE_2D, id);
  return id;
}

void SetFilter(GLint filter) {
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

GLuint BuildInterfaceProgram(std::string_view parts) {
  const GLuint program = BuildProgram(InterfaceVertexShader, std::string(parts) + std::string(InterfaceFragmentShader));
  glUseProgram(program);
  glUniform1i(glGetUniformLocation(program, "picture"), PictureUnit);
  glUniform1i(glGetUniformLocation(program, "letters"), LetterUnit);
  glUniform1i(glGetUniformLocation(program, "shapes"), ShapeUnit);
  return program;
}

void UploadRows(GlyphAtlas::Page& page, GLuint texture) {
  if (page.firstChanged >= page.lastChanged) return;
  glActiveTexture(GL_TEXTURE0 + LetterUnit);
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, page.firstChanged, GlyphAtlas::PageSize, page.lastChanged - page.firstChanged, GL_RED,
                  GL_UNSIGNED_BYTE, &page.pixels[std::size_t(page.firstChanged) * GlyphAtlas::PageSize]);
  page.firstChanged = GlyphAtlas::PageSize;
  page.lastChanged = 0;
}

template <class Item>
void SendTo(GLenum kind, const std::vector<Item>& items) {
  glBufferData(kind, GLsizeiptr(items.size() * sizeof(Item)), items.data(), GL_STREAM_DRAW);
}

}  // namespace

// A processor works out both sides of every "if" for every pixel, so that a box would pay for the textures it doesn't have.
InterfacePass::InterfacePass()
    : shapeProgram_(BuildInterfaceProgram(DrawsOnCpu() ? "#define SHAPES\n" : "#define TEXTURES\n#define SHAPES\n")),
      textureProgram_(DrawsOnCpu() ? BuildInterfaceProgram("#define TEXTURES\n") : shapeProgram_),
      noPicture_(Texture::Create(2, 2)) {
  shapes_ = NewTexture(ShapeUnit);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, ShapesWidth, ShapesHeight, 0, GL_RGBA, GL_FLOAT, nullptr);
  SetFilter(GL_NEAREST);
  noLetters_ = NewTexture(LetterUnit);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, 1, 1, 0, GL_RED, GL_UNSIGNED_BYTE, nullptr);
  SetFilter(GL_LINEAR);
  LayOutVertices();
}

InterfacePass::~InterfacePass() {
  glDeleteProgram(shapeProgram_);
  if (textureProgram_ != shapeProgram_) glDeleteProgram(textureProgram_);
  glDeleteVertexArrays(1, &layout_);
  for (const GLuint buffer : {vertices_, indices_}) glDeleteBuffers(1, &buffer);
  for (const GLuint texture : {shapes_, noLetters_}) glDeleteTextures(1, &texture);
  glDeleteTextures(GLsizei(pages_.size()), pages_.data());
}

void InterfacePass::LayOutVertices() {
  glGenVertexArrays(1, &layout_);
  glBindVertexArray(layout_);
  glGenBuffers(1, &vertices_);
  glGenBuffers(1, &indices_);
  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  constexpr GLsizei size = sizeof(Triangles::Vertex);
  const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, size, at(offsetof(Triangles::Vertex, at)));
  glVertexAttribPointer(1, 4, GL_FLOAT, GL_FALSE, size, at(offsetof(Triangles::Vertex, local)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, size, at(offsetof(Triangles::Vertex, tint)));
  glVertexAttribIPointer(3, 1, GL_UNSIGNED_INT, size, at(offsetof(Triangles::Vertex, shape)));
  for (GLuint i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
}

void InterfacePass::Begin(Vec2 canvas) {
  Letters.ForgetWhenLarge();
  pictures_.ReleaseUnused();
  for (const GLuint program : {shapeProgram_, textureProgram_}) {
    glUseProgram(program);
    glUniform2f(glGetUniformLocation(program, "canvas"), canvas.x, canvas.y);
  }
  Continue();
}

void InterfacePass::Continue() {
  glBindVertexArray(layout_);
  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
}

void InterfacePass::Draw(const Triangles& triangles) {
  if (triangles.Indices().empty()) return;
  UploadLetters();
  UploadShapes(triangles);
  SendTo(GL_ARRAY_BUFFER, triangles.Vertices());
  SendTo(GL_ELEMENT_ARRAY_BUFFER, triangles.Indices());
  for (const Triangles::Batch& batch : triangles.Batches()) {
    if (batch.count == 0) continue;
    glUseProgram(batch.HasTextures() ? textureProgram_ : shapeProgram_);
    BindTexturesOf(batch);
    const std::size_t offset = batch.first * sizeof(std::uint32_t);
    glDrawElements(GL_TRIANGLES, GLsizei(batch.count), GL_UNSIGNED_INT, reinterpret_cast<const void*>(offset));
  }
}

void InterfacePass::UploadLetters() {
  auto& all = Letters.Pages();
  while (pages_.size() < all.size()) {
    pages_.push_back(NewTexture(LetterUnit));
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, GlyphAtlas::PageSize, GlyphAtlas::PageSize, 0, GL_RED, GL_UNSIGNED_BYTE, nullptr);
    SetFilter(GL_LINEAR);
  }
  for (std::size_t i = 0; i < all.size(); ++i) UploadRows(all[i], pages_[i]);
}

void InterfacePass::UploadShapes(const Triangles& triangles) {
  std::vector<Shape> rows = triangles.Shapes();
  constexpr std::size_t perRow = ShapesWidth / TexelsPerShape;
  rows.resize((rows.size() + perRow - 1) / perRow * perRow);
  glActiveTexture(GL_TEXTURE0 + ShapeUnit);
  glBindTexture(GL_TEXTURE_2D, shapes_);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, ShapesWidth, GLsizei(rows.size() / perRow), GL_RGBA, GL_FLOAT, rows.data());
}

// What is read in vain looks like what is read elsewhere: drivers make a program for each mixture.
void InterfacePass::BindTexturesOf(const Triangles::Batch& batch) {
  glActiveTexture(GL_TEXTURE0 + LetterUnit);
  glBindTexture(GL_TEXTURE_2D, batch.page >= 0 ? pages_[std::size_t(batch.page)] : noLetters_);
  glActiveTexture(GL_TEXTURE0 + PictureUnit);
  pictures_.Bind(batch.picture ? batch.picture : noPicture_, batch.repeats);
}
