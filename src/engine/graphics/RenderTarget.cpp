#include "engine/graphics/RenderTarget.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <stdexcept>

namespace {

int SamplesUpTo(int wanted) {
  GLint most = 1;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  return std::clamp(wanted, 1, std::max(1, most));
}

}  // namespace

RenderTarget::RenderTarget(int width, int height, int samples) : width_(width), height_(height), samples_(SamplesUpTo(samples)) {
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before_);
  glGenFramebuffers(1, &frame_);
  glBindFramebuffer(GL_FRAMEBUFFER, frame_);
  Attach(GL_RGBA8, GL_COLOR_ATTACHMENT0, color_);
  Attach(GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT, depth_);
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) return;
  Release();
  throw std::runtime_error("the driver has no room for a picture of " + std::to_string(width) + " x " + std::to_string(height));
}

RenderTarget::~RenderTarget() { Release(); }

void RenderTarget::Attach(unsigned format, unsigned place, unsigned& buffer) const {
  glGenRenderbuffers(1, &buffer);
  glBindRenderbuffer(GL_RENDERBUFFER, buffer);
  if (samples_ > 1) glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples_, format, width_, height_);
  else glRenderbufferStorage(GL_RENDERBUFFER, format, width_, height_);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
}

void RenderTarget::Release() {
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before_));
  glDeleteFramebuffers(1, &frame_);
  glDeleteRenderbuffers(1, &color_);
  glDeleteRenderbuffers(1, &depth_);
}

void RenderTarget::Wait() const { glFinish(); }

// Samples can't be read; they are brought together in a picture that has one for each pixel.
Picture RenderTarget::Read() const {
  if (samples_ == 1) return ReadPixels();
  const RenderTarget whole(width_, height_);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, frame_);
  glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, whole.frame_);
  return whole.ReadPixels();
}

Picture RenderTarget::ReadPixels() const {
  Picture picture(width_, height_);
  glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  return picture;
}
