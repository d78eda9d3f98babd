#include "engine/graphics/Underlay.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/graphics/GlContext.h"
#include "engine/graphics/Renderer.h"

void CopyPart(const Viewport& part, unsigned from, unsigned to) {
  const GLuint before = FrameDrawnOn();
  const int right = part.x + part.width, top = part.y + part.height;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
  glBlitFramebuffer(part.x, part.y, right, top, part.x, part.y, right, top, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  glBindFramebuffer(GL_FRAMEBUFFER, before);
}

Underlay::~Underlay() {
  glDeleteFramebuffers(1, &frame_);
  glDeleteRenderbuffers(1, &color_);
}

void Underlay::MakeRoom(int width, int height) {
  if (width <= width_ && height <= height_) return;
  width_ = std::max(width, width_), height_ = std::max(height, height_);
  const GLuint before = FrameDrawnOn();
  if (!frame_) glGenFramebuffers(1, &frame_), glGenRenderbuffers(1, &color_);
  glBindFramebuffer(GL_FRAMEBUFFER, frame_);
  glBindRenderbuffer(GL_RENDERBUFFER, color_);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, width_, height_);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, color_);
  glBindFramebuffer(GL_FRAMEBUFFER, before);
}

void Underlay::Keep(const Viewport& part) {
  MakeRoom(part.x + part.width, part.y + part.height);
  CopyPart(part, FrameDrawnOn(), frame_);
}

void Underlay::Lay(const Viewport& part) const { CopyPart(part, frame_, FrameDrawnOn()); }
