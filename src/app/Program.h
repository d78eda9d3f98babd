#pragma once
#include <memory>

#include "Options.h"
#include "engine/data/Picture.h"
#include "engine/loop/Engine.h"

class Gallery;
class GameStart;

// The running game, in a window or without one.
class Program {
 public:
  explicit Program(const Options& options);
  ~Program();

  void RunInWindow();
  void DrawPictures();  // of every screen, into the folder that was asked for

 private:
  void Advance(float seconds);  // in steps as long as frames are
  Picture Draw() const;
  void OpenGallery();     // what the start ends in, until the game has a first screen of its own
  void WaitForGallery();

  const Options options_;
  std::unique_ptr<Engine> engine_;
  std::unique_ptr<GameStart> start_;
  std::unique_ptr<Gallery> gallery_;
};
