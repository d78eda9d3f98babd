#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "engine/data/Picture.h"
#include "engine/ui/Graphic.h"

class Texture;

// Plays a film without sound: a file of JPEG frames one after the other, or a folder with one file for each frame.
class VideoPlayer : public Graphic {
 public:
  float FramesPerSecond = 24;
  bool Loop = true;
  float Radius = 0;
  struct Fields : JoinedFields<Graphic::Fields, FieldList<&VideoPlayer::FramesPerSecond, &VideoPlayer::Loop, &VideoPlayer::Radius>> {};

  Signal<std::string> Failed;  // the film can't be played; the widget stays empty
  Signal<> Ended;              // also at the end of each loop

  bool Play(const std::filesystem::path& film);
  void Stop();
  bool IsPlaying() const { return !frames_.empty(); }
  const std::shared_ptr<::Texture>& Target() const { return target_; }

  void OnFrame() override;
  void Draw(Painter& painter) const override;

 private:
  bool Show(std::size_t frame);
  void Fail(const std::string& why);

  std::vector<Bytes> frames_;
  std::shared_ptr<::Texture> target_;
  std::size_t shown_ = 0;
  double time_ = 0;
};

// The pictures in a file that holds nothing but JPEGs, in order.
std::vector<Bytes> SplitJpegs(std::span<const std::uint8_t> film);
