#include "engine/graphics/SurfacePass.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>

#include "engine/graphics/GlContext.h"
#include "engine/graphics/Shaders.h"

namespace {

constexpr float Faint = 0.1f;  // what is clearer than that doesn't hide what is drawn later

enum { MainUnit = 3, SecondUnit, ThirdUnit, ReliefUnit };  // the interface has those before

GLuint NewDot(std::uint8_t value) {
  GLuint id = 0;
  glGenTextures(1, &id);
  glActiveTexture(GL_TEXTURE0 + MainUnit);
  glBindTexture(GL_TEXTURE_2D, id);
  const std::uint8_t pixel[] = {value, value, value, value};
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
  return id;
}

void Switch(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }

bool IsCut(const SurfaceLook& look) { return look.surface == Shader::Surface::Cutout || look.surface == Shader::Surface::Blended; }

std::string Definitions(const SurfaceLook& look, bool isSmooth, bool hasRelief, bool isLit) {
  constexpr const char* Names[] = {"OPAQUE", "CUTOUT", "BLENDED", "EYE", "LIGHTMAPPED"};
  std::string text = std::string("#define ") + Names[int(look.surface)] + "\n";
  if (IsCut(look) && look.second.texture) text += "#define ALPHA\n";
  if (look.surface == Shader::Surface::Cutout && isSmooth) text += "#define SMOOTH\n";
  if (hasRelief) text += "#define RELIEF\n";
  if (isLit) text += "#define LIT\n";
  return text;
}

// A flat placement as a matrix that leaves depths alone.
Matrix4 Deep(const Affine& flat) {
  Matrix4 m;
  m(0, 0) = flat.x.x, m(1, 0) = flat.x.y;
  m(0, 1) = flat.y.x, m(1, 1) = flat.y.y;
  m(0, 3) = flat.origin.x, m(1, 3) = flat.origin.y;
  return m;
}

// From -1 to 1 into the area.
Affine Into(const Rect& area) { return Affine::Move(area.Center()) * Affine::Scale(area.Size() / 2); }

// Where a box comes to lie once it has moved with its place.
Rect Covered(const Bounds& box, const BonePlace& place, const Affine& toArea) {
  const Vec3 c = box.Center(), half = box.Size() / 2;
  const auto middle = [&](const Vec4& row) { return row.x * c.x + row.y * c.y + row.z * c.z + row.w; };
  const auto reach = [&](const Vec4& row) { return std::abs(row.x) * half.x + std::abs(row.y) * half.y + std::abs(row.z) * half.z; };
  const Vec2 at = toArea.Point({middle(place.x), middle(place.y)});
  const Vec2 size{std::abs(toArea.x.x) * reach(place.x) + 1e-3f, std::abs(toArea.y.y) * reach(place.y) + 1e-3f};
  return {at.x - size.x, at.y - size.y, 2 * size.x, 2 * size.y};
}

bool AreApart(const Rect& a, const Rect& b, float least) {
  return std::max({std::abs(a.x - b.x), std::abs(a.y - b.y), std::abs(a.Right() - b.Right()), std::abs(a.Top() - b.Top())}) > least;
}

}  // namespace

struct SurfacePass::Program {
  GLuint id;
  GLint projection = At("projection"), color = At("color"), kept = At("kept");
  GLint mainPlace = At("mainPlace"), secondPlace = At("secondPlace"), thirdPlace = At("thirdPlace"), reliefPlace = At("reliefPlace");
  GLint lampPlaces = At("lampPlaces"), lampCones = At("lampCones"), brightness = At("brightness");

  explicit Program(const std::string& definitions)
      : id(BuildProgram(definitions + std::string(SurfaceVertexShader), definitions + std::string(SurfaceFragmentShader))) {
    glUseProgram(id);
    glUniform1i(At("mainPicture"), MainUnit);
    glUniform1i(At("secondPicture"), SecondUnit);
    glUniform1i(At("thirdPicture"), ThirdUnit);
    glUniform1i(At("reliefPicture"), ReliefUnit);
  }
  GLint At(const char* name) const { return glGetUniformLocation(id, name); }
};

SurfacePass::SurfacePass() : white_(NewDot(255)), clear_(NewDot(0)), drawsOnCpu_(DrawsOnCpu()) {}

SurfacePass::~SurfacePass() {
  for (const auto& [definitions, program] : programs_) glDeleteProgram(program.id);
  for (const GLuint texture : {white_, clear_}) glDeleteTextures(1, &texture);
}

void SurfacePass::ReleaseUnused() {
  meshes_.ReleaseUnused();
  plain_.ReleaseUnused();
  multiplied_.ReleaseUnused();
}

// Linking isn't enough: drivers finish a program when they draw with it.
void SurfacePass::Prepare(const DrawnFigures& figures, Vec2 canvas) {
  Begin({0, 0, 1, 1});
  lights_ = figures.lights;
  hasRelief_ = figures.hasRelief.value_or(!drawsOnCpu_);
  Matrix4 projection = Deep(Affine::Scale({2 / canvas.x, 2 / canvas.y}) * Into(figures.area)) * figures.projection;
  projection(0, 3) += 100;  // far beside the window
  for (const DrawnSurface& surface : figures.surfaces)
    Draw(surface, std::span(figures.places).subspan(surface.firstPlace, surface.placeCount), projection);
  End();
}

// Its pictures are read like those of clothes, since drivers build that into their programs.
DrawnFigures SurfacePass::Speck(const Shader& shader, int kind) {
  const auto mesh = std::make_shared<Mesh>();
  mesh->SetVertices({{}, {}, {}});
  mesh->SetTriangles({0, 1, 2});
  const PlacedTexture cloth{Texture::Create(4, 4)};
  cloth.texture->Wrap = kind % 2 ? TextureWrap::Clamp : TextureWrap::Repeat;
  SurfaceLook look{shader.surface, shader.twoSided};
  look.main = cloth;
  (kind < 2 ? look.second : look.third) = cloth;  // few eyes have both a pupil and a lens
  if (kind < 2 && shader.Property("_BumpMap")) look.relief = cloth;
  return {{0, 0, 1, 1}, {}, {BonePlace::Of({})}, {{mesh, 0, look}}};
}

void SurfacePass::Draw(const DrawnFigures& figures, const Affine& toView, const Viewport& window, const Rect& seen) {
  if (window.width <= 0 || window.height <= 0) return;
  Begin(window);
  lights_ = figures.lights;
  hasRelief_ = figures.hasRelief.value_or(!drawsOnCpu_);
  const Matrix4 projection = Deep(toView * Into(figures.area)) * figures.projection;
  for (const DrawnSurface& surface : figures.surfaces) {
    if (const auto around = Around(surface, figures); around && around->Intersection(seen).IsEmpty()) continue;
    Draw(surface, std::span(figures.places).subspan(surface.firstPlace, surface.placeCount), projection);
  }
  End();
}

Rect SurfacePass::Around(const DrawnFigures& figures) const {
  Rect all;
  for (const DrawnSurface& surface : figures.surfaces) {
    const auto one = Around(surface, figures);
    if (!one) return figures.area;
    all = all.Union(*one);
  }
  return all.Intersection(figures.area);
}

float SurfacePass::Moved(const DrawnFigures& now, const DrawnFigures& before, float least) const {
  if (now.projection != before.projection || now.places.size() != before.places.size()) return 1;
  const Affine toArea = Into(now.area) * Affine::Of(now.projection);
  int all = 0, moved = 0;
  for (const DrawnSurface& surface : now.surfaces) {
    const auto parts = meshes_.PartsOf(surface);
    for (std::size_t i = 0; i < std::min(parts.size(), surface.placeCount); ++i) {
      if (parts[i].low.x > parts[i].high.x) continue;
      const std::size_t place = surface.firstPlace + i;
      ++all;
      moved += AreApart(Covered(parts[i], now.places[place], toArea), Covered(parts[i], before.places[place], toArea), least);
    }
  }
  return all ? float(moved) / float(all) : 1;
}

std::optional<Rect> SurfacePass::Around(const DrawnSurface& surface, const DrawnFigures& figures) const {
  const auto parts = meshes_.PartsOf(surface);
  if (parts.size() != surface.placeCount) return std::nullopt;
  const Affine toArea = Into(figures.area) * Affine::Of(figures.projection);
  Rect all;
  for (std::size_t i = 0; i < parts.size(); ++i)
    if (parts[i].low.x <= parts[i].high.x) all = all.Union(Covered(parts[i], figures.places[surface.firstPlace + i], toArea));
  return all;
}

void SurfacePass::Begin(const Viewport& window) {
  GLint samples = 0;
  glGetIntegerv(GL_SAMPLES, &samples);
  isSmooth_ = samples > 1;
  GLint view[4];
  glGetIntegerv(GL_VIEWPORT, view);
  viewWidth_ = view[2];
  glEnable(GL_SCISSOR_TEST);
  glScissor(window.x, window.y, window.width, window.height);
  glClear(GL_DEPTH_BUFFER_BIT);
  glEnable(GL_DEPTH_TEST);
  glFrontFace(GL_CW);
}

void SurfacePass::End() {
  glDisable(GL_SCISSOR_TEST);
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glDisable(GL_SAMPLE_ALPHA_TO_COVERAGE);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void SurfacePass::Draw(const DrawnSurface& surface, std::span<const BonePlace> places, const Matrix4& projection) {
  const SurfaceLook& look = surface.look;
  const int corners = meshes_.Bind(surface, places, std::abs(projection(0, 0)) * float(viewWidth_) / 2);
  if (corners == 0) return;
  const Program& program = ProgramFor(look);
  glUseProgram(program.id);
  glUniformMatrix4fv(program.projection, 1, GL_FALSE, projection.m.data());
  SetValues(look, program);
  const bool isBlended = look.surface == Shader::Surface::Blended;
  const bool hasSmoothHoles = isSmooth_ && look.surface == Shader::Surface::Cutout;
  Switch(GL_CULL_FACE, !look.twoSided);
  Switch(GL_SAMPLE_ALPHA_TO_COVERAGE, hasSmoothHoles);
  Switch(GL_BLEND, isBlended || hasSmoothHoles);
  // The alpha of smooth holes chooses samples; those have the whole colour, and what was opaque stays so.
  glBlendFuncSeparate(GL_ONE, isBlended ? GL_ONE_MINUS_SRC_ALPHA : GL_ZERO, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  const auto drawBetween = [&](float clearest, float densest) {
    glUniform2f(program.kept, clearest, densest);
    glDrawElements(GL_TRIANGLES, corners, GL_UNSIGNED_INT, nullptr);
  };
  if (isBlended && look.twoSided) {  // the far side of sleeves and skirts first, as it shows through the near one
    glEnable(GL_CULL_FACE);
    glCullFace(GL_FRONT);
    drawBetween(Faint, 2);
    glCullFace(GL_BACK);
  }
  drawBetween(isBlended ? Faint : look.cutoff, 2);
  if (!isBlended) return;
  Switch(GL_CULL_FACE, !look.twoSided);
  glDepthMask(GL_FALSE);
  drawBetween(0.004f, Faint);
  glDepthMask(GL_TRUE);
}

void SurfacePass::SetValues(const SurfaceLook& look, const Program& program) {
  const bool isEye = look.surface == Shader::Surface::Eye;
  glUniform4f(program.color, look.color.x, look.color.y, look.color.z, look.color.w);
  SetPicture(MainUnit, look.main, program.mainPlace, IsCut(look) ? multiplied_ : plain_, white_);
  SetPicture(SecondUnit, look.second, program.secondPlace, isEye ? multiplied_ : plain_, isEye ? clear_ : white_);
  SetPicture(ThirdUnit, look.third, program.thirdPlace, multiplied_, clear_);
  SetPicture(ReliefUnit, look.relief, program.reliefPlace, plain_, white_);
  if (lights_) SetLights(*lights_, program);
}

void SurfacePass::SetLights(const DrawnLights& lights, const Program& program) {
  const Vec4 places[] = {lights.key.place, lights.fill.place}, cones[] = {lights.key.cone, lights.fill.cone};
  glUniform4fv(program.lampPlaces, 2, &places[0].x);
  glUniform4fv(program.lampCones, 2, &cones[0].x);
  glUniform3f(program.brightness, lights.key.brightness, lights.fill.brightness, lights.around);
}

void SurfacePass::SetPicture(int unit, const PlacedTexture& picture, int place, TextureStore& store, unsigned whenUnset) {
  if (place < 0) return;  // this kind of surface doesn't look at it
  glUniform4f(place, picture.scale.x, picture.scale.y, picture.offset.x, picture.offset.y);
  glActiveTexture(GLenum(GL_TEXTURE0 + unit));
  if (!picture.texture) return glBindTexture(GL_TEXTURE_2D, whenUnset);
  store.Bind(picture.texture, true);
  // Mixing two levels costs a tenth of the frame on a processor, and nobody sees it on cloth.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
}

const SurfacePass::Program& SurfacePass::ProgramFor(const SurfaceLook& look) {
  const std::string definitions = Definitions(look, isSmooth_, hasRelief_ && look.relief.texture, lights_.has_value());
  return programs_.try_emplace(definitions, definitions).first->second;
}
