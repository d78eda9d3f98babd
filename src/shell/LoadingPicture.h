#pragma once

// Behind the first screens. It comes with the game, so that it is there before anything can be downloaded.
struct LoadingPicture {
  static constexpr const char* Name = "Images/2x/Others/LoadingScreenImage.etc2.pvr";
  static void Unpack();
};
