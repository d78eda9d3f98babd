#include <gmock/gmock.h>

#include <thread>

#include "core/diagnostics/SystemInfo.h"
#include "core/threading/UIThreadDispatcher.h"
#include "core/threading/UIThreadDispatcherRunner.h"
#include "engine/data/Texture.h"
#include "engine/graphics/Renderer.h"
#include "engine/loop/Engine.h"

TEST(SystemInfo, KnowsTheDevice) {
  EXPECT_TRUE(SystemInfo::SupportsTextureFormat(TextureFormat::ETC1_RGB));
  EXPECT_FALSE(SystemInfo::SupportsTextureFormat(TextureFormat(1000)));
  EXPECT_GT(SystemInfo::SystemMemorySize(), 100);
  EXPECT_FALSE(SystemInfo::DeviceModel().empty());
}

TEST(SystemInfo, KnowsWhatDrawsOnceItHasDrawn) {
  Renderer::Current();
  EXPECT_GE(SystemInfo::MaxTextureSize(), 2048);
  EXPECT_THAT(SystemInfo::Description(), testing::HasSubstr(SystemInfo::GraphicsDeviceName() + ", "));
  EXPECT_THAT(SystemInfo::GraphicsDeviceVersion(), testing::HasSubstr("OpenGL ES 3"));
}

TEST(SystemInfo, WaitsForTheMainThreadOrTheEndOfTheGame) {
  auto engine = std::make_unique<Engine>();
  engine->Scene().AddChild("Dispatcher").Add<UIThreadDispatcherRunner>();
  const auto wait = [&](auto end) {
    bool ran = false;
    std::jthread worker([&] { SystemInfo::RunInMainThread([&] { ran = true; }); });
    while (UIThreadDispatcher::Instance().GetMainQueueActiveCount() == 0) std::this_thread::yield();
    end();
    worker.join();
    return ran;
  };
  EXPECT_TRUE(wait([&] { engine->Step(0); }));
  EXPECT_FALSE(wait([&] { engine.reset(); }));
}
