#include <gtest/gtest.h>

#include <cstring>
#include <thread>

#include "base/io/WholeFile.h"
#include "engine/audio/AudioSource.h"
#include "engine/loop/Engine.h"
#include "tests/TemporaryFolder.h"

namespace {

// 8-bit samples, 8000 a second, that are all the same: silence by default.
std::string Wave(std::uint32_t samples, char sample = '\x80') {
  const auto number = [](std::uint32_t value) { return std::string(reinterpret_cast<const char*>(&value), 4); };
  const std::string format = number(0x00010001) + number(8000) + number(8000) + number(0x00080001);
  return "RIFF" + number(36 + samples) + "WAVEfmt " + number(16) + format + "data" + number(samples) + std::string(samples, sample);
}

class AudioTest : public testing::Test {
 protected:
  static void SetUpTestSuite() { setenv("SDL_AUDIODRIVER", "dummy", 1); }
  std::shared_ptr<AudioClip> Sound(std::uint32_t samples) {
    WriteWholeFile(folder / "sound.wav", Wave(samples));
    return AudioClip::Load(folder / "sound.wav");
  }
  void Steps(int count) {
    for (int i = 0; i < count; ++i) engine.Step(0.25f);
  }

  const TemporaryFolder folder;
  Engine engine;
  AudioSource& source = engine.Scene().AddChild("sounds").Add<AudioSource>();
};

}  // namespace

TEST_F(AudioTest, SoundsEndByTheEnginesTime) {
  const auto half = Sound(4000), full = Sound(8000);
  ASSERT_TRUE(half && full);
  EXPECT_NEAR(half->Seconds(), 0.5, 0.01);
  EXPECT_FALSE(source.IsPlaying());
  source.PlayOneShot(full);
  source.PlayOneShot(half);
  Steps(3);
  EXPECT_TRUE(source.IsPlaying());
  Steps(2);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, MusicPlaysUntilItIsStopped) {
  source.Loop = true;
  source.Play();
  EXPECT_FALSE(source.IsPlaying());  // it has no clip
  source.Clip = Sound(800);
  source.Play();
  Steps(50);
  EXPECT_TRUE(source.IsPlaying());
  source.Stop();
  EXPECT_FALSE(source.IsPlaying());
  source.Play();
  source.Owner().SetActive(false);
  EXPECT_FALSE(source.IsPlaying());
}

// The loudspeakers are a file here.
TEST_F(AudioTest, MusicIsReadWhileItPlaysAndLoopsWithoutAGap) {
  const std::string heard = folder / "heard";
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
  setenv("SDL_DISKAUDIODELAY", "1", 1);
  WriteWholeFile(folder / "music.wav", Wave(800, '\xc0'));
  source.Clip = AudioClip::LoadMusic(folder / "music.wav");
  SetUpTestSuite();
  ASSERT_TRUE(source.Clip);
  EXPECT_NEAR(source.Clip->Seconds(), 0.1, 0.001);
  source.Loop = true;
  source.Play();
  const std::size_t second = 44100 * 4;
  std::string samples;
  while (samples.size() < second) samples = ReadWholeFile(heard).value();
  const std::size_t start = samples.find_first_not_of('\0') + 1000;  // it needs a moment to settle
  for (std::size_t i = start / 2 * 2; i + 1 < second; i += 2) {
    std::int16_t sample;
    std::memcpy(&sample, &samples[i], 2);
    ASSERT_NEAR(sample, 16384, 200) << i;
  }
}

TEST_F(AudioTest, AnUnreadableSoundIsNone) {
  WriteWholeFile(folder / "noise.wav", "RIFF");
  EXPECT_FALSE(AudioClip::Load(folder / "noise.wav"));
  EXPECT_FALSE(AudioClip::Load(folder / "missing.wav"));
  EXPECT_FALSE(AudioClip::LoadMusic(folder / "noise.wav"));
  source.PlayOneShot(nullptr);
  EXPECT_FALSE(source.IsPlaying());
}

TEST(AudioWithoutADeviceTest, IsSilent) {
  setenv("SDL_AUDIODRIVER", "disk-that-is-missing", 1);
  const TemporaryFolder folder;
  WriteWholeFile(folder / "sound.wav", Wave(800));
  EXPECT_TRUE(AudioClip::Load(folder / "sound.wav"));
}

// The first clip opens the device, and the last one closes it.
TEST_F(AudioTest, OneClosesTheDeviceWhileAnotherOpensIt) {
  ASSERT_TRUE(Sound(80));
  const std::jthread worker([this](std::stop_token stop) {
    while (!stop.stop_requested()) AudioClip::Load(folder / "sound.wav");
  });
  for (int i = 0; i < 20; ++i) {
    source.PlayOneShot(AudioClip::Load(folder / "sound.wav"));
    EXPECT_TRUE(source.IsPlaying());
    source.Stop();
  }
}
