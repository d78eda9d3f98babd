#pragma once
#include <memory>

class Texture;

// Behind the first screens. It comes with the game, so that it is there before anything can be downloaded.
struct LoadingPicture {
  static constexpr const char* Name = "Images/2x/Others/LoadingScreenImage.etc2.pvr";
  static void Unpack();
  inline static std::shared_ptr<Texture> Shown;  // by the first screen, for the next one to begin with
};
