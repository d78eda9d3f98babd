#include "core/diagnostics/SystemInfo.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>
#include <future>
#include <thread>

#include "base/Format.h"
#include "base/RandomId.h"
#include "core/threading/UIThreadDispatcher.h"
#include "engine/data/Texture.h"
#include "engine/files/KeyValueStore.h"
#include "engine/graphics/GraphicsDevice.h"

namespace {

std::string ReadModel() {
  std::string name;
  std::getline(std::ifstream("/sys/devices/virtual/dmi/id/product_name"), name);
  return name.empty() ? "PC" : name;
}

std::string ReadSystem() {
  utsname system;
  return uname(&system) == 0 ? Format("{0} {1} {2}", system.sysname, system.release, system.machine) : "Linux";
}

std::string ReadProcessor() {
  std::ifstream facts("/proc/cpuinfo");
  for (std::string line; std::getline(facts, line);)
    if (line.starts_with("model name") && line.find(": ") != line.npos) return line.substr(line.find(": ") + 2);
  return "processor";
}

std::string StoredIdentifier() {
  KeyValueStore& store = KeyValueStore::Instance();
  const std::string key = "deviceUniqueIdentifier";
  if (!store.Has(key)) {
    store.Set(key, RandomId());
    Safely("storing the device's identifier", [&] { store.Save(); });
  }
  return store.Get(key);
}

}  // namespace

const std::string& SystemInfo::DeviceModel() {
  static const std::string model = ReadModel();
  return model;
}

const std::string& SystemInfo::OperatingSystem() {
  static const std::string system = ReadSystem();
  return system;
}

const std::string& SystemInfo::DeviceUniqueIdentifier() {
  static const std::string identifier = StoredIdentifier();
  return identifier;
}

int SystemInfo::SystemMemorySize() { return int(std::int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20); }
int SystemInfo::ProcessorCount() { return int(std::thread::hardware_concurrency()); }

const std::string& SystemInfo::ProcessorType() {
  static const std::string type = ReadProcessor();
  return type;
}

std::string SystemInfo::GraphicsDeviceName() { return GraphicsDevice::InUse().Name; }
std::string SystemInfo::GraphicsDeviceVendor() { return GraphicsDevice::InUse().Vendor; }
std::string SystemInfo::GraphicsDeviceVersion() { return GraphicsDevice::InUse().Version; }
int SystemInfo::MaxTextureSize() { return GraphicsDevice::InUse().MaxTextureSize; }

std::string SystemInfo::Description() {
  const std::string machine = Format("{0}, {1}, {2} x {3}, {4} MB", DeviceModel(), OperatingSystem(), ProcessorCount(), ProcessorType(),
                                     SystemMemorySize());
  const auto graphics = GraphicsDevice::InUse();
  if (graphics.Name.empty()) return machine + ", nothing drawn yet";
  return Format("{0}, {1}, {2}, {3}, textures up to {4}", machine, graphics.Name, graphics.Vendor, graphics.Version,
                graphics.MaxTextureSize);
}

// What the driver refuses, the engine unpacks before the upload; so it takes all that it knows.
bool SystemInfo::SupportsTextureFormat(TextureFormat format) { return format > TextureFormat::Unknown && !NameOf(format).empty(); }

void SystemInfo::RunInMainThread(std::function<void()> action) {
  auto done = std::make_shared<std::promise<void>>();  // breaks when the action is dropped, which ends the wait as well
  const auto ended = done->get_future();
  UIThreadDispatcher::Instance().InvokeOrEnqueueOnMainThread([done = std::exchange(done, nullptr), action = std::move(action)] {
    action();
    done->set_value();
  });
  ended.wait();
}
