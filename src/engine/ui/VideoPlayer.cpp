#include "engine/ui/VideoPlayer.h"

#include <algorithm>

#include "base/io/WholeFile.h"
#include "engine/data/Texture.h"
#include "engine/graphics/Painter.h"
#include "engine/loop/Engine.h"
#include "engine/ui/RectTransform.h"

namespace {

Bytes ReadWhole(const std::filesystem::path& file) {
  const std::string content = ReadWholeFile(file).value_or("");
  return {content.begin(), content.end()};
}

std::vector<Bytes> ReadFolder(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> files;
  for (const auto& entry : std::filesystem::directory_iterator(folder))
    if (entry.is_regular_file()) files.push_back(entry.path());
  std::sort(files.begin(), files.end());
  std::vector<Bytes> frames;
  for (const auto& file : files) frames.push_back(ReadWhole(file));
  return frames;
}

}  // namespace

// A picture ends at FF D9: within its data a byte FF is always followed by 00 or by a restart mark.
std::vector<Bytes> SplitJpegs(std::span<const std::uint8_t> film) {
  constexpr std::uint8_t begin[] = {0xFF, 0xD8}, end[] = {0xFF, 0xD9};
  std::vector<Bytes> frames;
  for (auto at = film.begin(); (at = std::search(at, film.end(), std::begin(begin), std::end(begin))) != film.end();) {
    const auto last = std::search(at, film.end(), std::begin(end), std::end(end));
    if (last == film.end()) break;
    frames.emplace_back(at, last + 2);
    at = last + 2;
  }
  return frames;
}

bool VideoPlayer::Play(const std::filesystem::path& film) {
  Stop();
  std::error_code error;
  frames_ = std::filesystem::is_directory(film, error) ? ReadFolder(film) : SplitJpegs(ReadWhole(film));
  if (!frames_.empty() && Show(0)) return true;
  Fail("no film in " + film.string());
  return false;
}

void VideoPlayer::Stop() {
  frames_.clear();
  target_.reset();
  time_ = 0;
}

void VideoPlayer::Fail(const std::string& why) {
  Stop();
  Failed.Emit(why);
}

bool VideoPlayer::Show(std::size_t frame) {
  shown_ = frame;
  if (!target_) target_ = Texture::Create(1, 1);
  return target_->LoadEncoded(frames_[frame]);
}

void VideoPlayer::OnFrame() {
  if (!IsPlaying()) return;
  time_ += Engine::Instance().Time.delta;
  const auto wanted = std::size_t(time_ * FramesPerSecond);
  if (wanted < frames_.size()) {
    if (wanted != shown_ && !Show(wanted)) Fail("a frame of the film is damaged");
    return;
  }
  time_ = 0;
  if (!Loop) frames_.clear();  // the last picture stays
  Ended.Emit();
}

void VideoPlayer::Draw(Painter& painter) const { painter.DrawTexture(Rect().Rect(), target_, {Color, Radius}); }
