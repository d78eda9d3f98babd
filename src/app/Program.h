#pragma once
#include <chrono>
#include <functional>
#include <memory>

#include "Options.h"
#include "engine/data/Picture.h"
#include "engine/graphics/ScreenPicture.h"
#include "engine/loop/Engine.h"

class GalleryViewModel;

// The running game, in a window or without one.
class Program {
 public:
  explicit Program(const Options& options);
  ~Program();

  void RunInWindow();
  void DrawPictures();  // of every screen, into the folder that was asked for
  void DrawEvening();   // of those that content/evening.json names, with all that belongs on them, and one of the first twenty together

 private:
  void Begin();  // and again after each restart
  void Advance(float seconds);  // in steps as long as frames are
  double StepSince(double last);
  FigurePace PaceOfFigures() const;
  Picture Draw() const;
  void Save(const Picture& picture, const std::string& name) const;
  void OpenGallery();
  static void OpenEvening();  // for somebody who has played for a while
  void WaitForGallery();
  void WaitForAnswers();  // that the screen shown needs from the server
  void WaitWhile(std::chrono::milliseconds patience, const std::function<bool()>& isMissing);

  const Options options_;
  std::unique_ptr<Engine> engine_;
  Ref<GalleryViewModel> gallery_;  // none until the start has ended
};
