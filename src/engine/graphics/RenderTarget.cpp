#include "engine/graphics/RenderTarget.h"

#include <GLES3/gl3.h>

#include <stdexcept>

namespace {

unsigned Attach(GLenum format, GLenum place, int width, int height) {
  GLuint buffer = 0;
  glGenRenderbuffers(1, &buffer);
  glBindRenderbuffer(GL_RENDERBUFFER, buffer);
  glRenderbufferStorage(GL_RENDERBUFFER, format, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
  return buffer;
}

}  // namespace

RenderTarget::RenderTarget(int width, int height) : width_(width), height_(height) {
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before_);
  glGenFramebuffers(1, &frame_);
  glBindFramebuffer(GL_FRAMEBUFFER, frame_);
  color_ = Attach(GL_RGBA8, GL_COLOR_ATTACHMENT0, width, height);
  depth_ = Attach(GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT, width, height);
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) return;
  Release();
  throw std::runtime_error("the driver has no room for a picture of " + std::to_string(width) + " x " + std::to_string(height));
}

RenderTarget::~RenderTarget() { Release(); }

void RenderTarget::Release() {
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before_));
  glDeleteFramebuffers(1, &frame_);
  glDeleteRenderbuffers(1, &color_);
  glDeleteRenderbuffers(1, &depth_);
}

Picture RenderTarget::Read() const {
  Picture picture(width_, height_);
  glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  return picture;
}
