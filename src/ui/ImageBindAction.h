#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"

class SpriteAtlas;

// Shows pictures on images: a sprite by its name in the atlas, or a file by its path. The action given with it is called once the
// picture is there, or can't be had.
class ImageBindAction {
 public:
  std::function<void(Image& image)> OnImageLoaded;  // a file has arrived
  std::shared_ptr<const SpriteAtlas> TargetAtlas;

  void OnValueChanged(Image& image, const std::string& value, std::function<void()> onValueChangedAction = {}) const;
  static void OnUnRegister(Image& image);  // it waits for nothing and shows nothing
};

// The same for raw images, which show files only.
class RawImageBindAction {
 public:
  std::function<void(RawImage& image)> OnRawImageLoaded;

  void OnValueChanged(RawImage& image, const std::string& path, std::function<void()> onValueChangedAction = {}) const;
  static void OnUnRegister(RawImage& image);
};
