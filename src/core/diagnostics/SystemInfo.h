#pragma once
#include <functional>
#include <string>

enum class TextureFormat;

// The device that the game runs on. Each answer is found once.
namespace SystemInfo {

const std::string& DeviceModel();
const std::string& OperatingSystem();
// The same on every start, and nothing that names the device elsewhere. Main thread only.
const std::string& DeviceUniqueIdentifier();
int SystemMemorySize();  // megabytes
int ProcessorCount();
const std::string& ProcessorType();

// What draws the game; empty until something has been drawn.
std::string GraphicsDeviceName();
std::string GraphicsDeviceVendor();
std::string GraphicsDeviceVersion();
int MaxTextureSize();

// Machine and graphics in one line, for those who look for an error. Nothing in it tells whose machine it is.
std::string Description();

bool SupportsTextureFormat(TextureFormat format);
constexpr bool SupportsRenderTextures() { return true; }
constexpr int SupportsStencil() { return 1; }
constexpr int PointsPerPixel() { return 1; }
constexpr int GraphicsPixelFillrate() { return 0; }
constexpr int Density() { return 1; }

// Waits until the main thread ran the action, or dropped it at the end of the game.
void RunInMainThread(std::function<void()> action);

}  // namespace SystemInfo
