#pragma once
#include <string>

// What draws on this machine, in the words of its driver.
struct GraphicsDevice {
  std::string Name, Vendor, Version;
  int MaxTextureSize = 0;

  // Empty until something draws. Any thread may ask.
  static GraphicsDevice InUse();
  static void Remember();  // by whatever draws first, once it has a driver
};
