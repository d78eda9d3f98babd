#include "engine/graphics/GraphicsDevice.h"

#include <GLES3/gl3.h>

#include "base/SharedPlace.h"

namespace {

SharedPlace<const GraphicsDevice> inUse;

std::string Read(GLenum name) {
  const auto text = reinterpret_cast<const char*>(glGetString(name));
  return text ? text : "";
}

}  // namespace

GraphicsDevice GraphicsDevice::InUse() {
  const auto device = inUse.Get();
  return device ? *device : GraphicsDevice();
}

void GraphicsDevice::Remember() {
  if (inUse) return;
  GraphicsDevice device{Read(GL_RENDERER), Read(GL_VENDOR), Read(GL_VERSION)};
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &device.MaxTextureSize);
  inUse = std::make_shared<const GraphicsDevice>(std::move(device));
}
