#include "engine/graphics/Outlines.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/graphics/GlContext.h"
#include "engine/graphics/Shaders.h"
#include "engine/graphics/Underlay.h"

namespace {

constexpr const char* VertexShader = R"(precision highp float;
void main() { gl_Position = vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, 0.0, 1.0); }
)";

// Inside, a pixel gives up as much as its neighbours leave free; outside, it takes their colour.
constexpr const char* FragmentShader = R"(precision highp float;
uniform sampler2D figure;
uniform bool runsOut;
out vec4 color;
void main() {
  ivec2 at = ivec2(gl_FragCoord.xy);
  color = texelFetch(figure, at, 0);
  if (!runsOut) return;
  vec4 sides = texelFetch(figure, at + ivec2(1, 0), 0) + texelFetch(figure, at - ivec2(1, 0), 0) +
               texelFetch(figure, at + ivec2(0, 1), 0) + texelFetch(figure, at - ivec2(0, 1), 0);
  vec4 around = (color * 2.0 + sides) / 6.0;
  color = color.a > 0.0 ? color * min(around.a / color.a, 1.0) : around;
}
)";

void Cut(const Viewport& part) {
  glEnable(GL_SCISSOR_TEST);
  glScissor(part.x, part.y, part.width, part.height);
}

}  // namespace

Outlines::Outlines() : program_(BuildProgram(VertexShader, FragmentShader)) { glGenVertexArrays(1, &layout_); }

Outlines::~Outlines() {
  glDeleteProgram(program_);
  glDeleteVertexArrays(1, &layout_);
  glDeleteFramebuffers(1, &frame_);
  glDeleteTextures(1, &picture_);
  glDeleteRenderbuffers(1, &depth_);
}

void Outlines::MakeRoom(int width, int height) {
  if (width <= width_ && height <= height_) return;
  width_ = std::max(width, width_), height_ = std::max(height, height_);
  const unsigned before = FrameDrawnOn();
  glDeleteTextures(1, &picture_);
  if (!frame_) glGenFramebuffers(1, &frame_), glGenRenderbuffers(1, &depth_);
  glGenTextures(1, &picture_);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, picture_);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width_, height_);
  for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, filter, GL_NEAREST);
  for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
  glBindRenderbuffer(GL_RENDERBUFFER, depth_);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width_, height_);
  glBindFramebuffer(GL_FRAMEBUFFER, frame_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture_, 0);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_);
  samples_.emplace(width_, height_, SmoothSamples);
  sampledFrame_ = FrameDrawnOn();
  glBindFramebuffer(GL_FRAMEBUFFER, before);
}

void Outlines::Begin(const Viewport& part, bool isStill) {
  before_ = FrameDrawnOn();
  part_ = part, isStill_ = isStill;
  MakeRoom(part.x + part.width + 1, part.y + part.height + 1);
  Cut(isStill ? part : WithNeighbours(part));
  if (isStill) {  // over a copy of what lies behind, since samples that are half clear can't be laid over it later
    CopyPart(part, before_, frame_);
    return Lay(sampledFrame_, false);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, frame_);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Outlines::End() {
  Cut(part_);
  if (!isStill_) return Lay(before_, true);
  CopyPart(part_, sampledFrame_, frame_);  // brings the samples together
  CopyPart(part_, frame_, before_);
  glBindFramebuffer(GL_FRAMEBUFFER, before_);
}

void Outlines::Lay(unsigned on, bool runsOut) const {
  glBindFramebuffer(GL_FRAMEBUFFER, on);
  glUseProgram(program_);
  glUniform1i(glGetUniformLocation(program_, "runsOut"), runsOut);
  glBindVertexArray(layout_);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, picture_);
  if (!runsOut) glDisable(GL_BLEND);
  glDrawArrays(GL_TRIANGLES, 0, 3);
  glEnable(GL_BLEND);
}
