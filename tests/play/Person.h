#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "engine/loop/Engine.h"
#include "tests/play/LocalServer.h"
#include "tests/play/ShownScreen.h"

// Somebody who plays: finds what to tap by what stands on the screen, taps it where a finger would, and waits for what a person would
// see. Words are captions, or the names of buttons that have none. Each step leaves a picture in the folder "evenings".
class Person {
 public:
  Person();  // starts the game, on a machine that never had it
  ~Person();

  bool Sees(std::string_view words);
  void WaitFor(std::string_view words);  // fails the test, and says what is there instead
  void Tap(std::string_view words);      // once it can be tapped
  void TapIfThere(std::string_view words) { if (Sees(words)) Tap(words); }
  void Write(std::string_view field, std::string_view words);
  void TurnHer() { Drag({200, 1200}, {20, 0}); }
  void LookFurther() { Drag({820, 1400}, {0, 60}); }  // down the list beside her
  bool WaitUntil(const std::function<bool()>& isSo);
  void Rest(float seconds);
  void ComeBack();  // starts the game again
  void PlayFirstStage();  // from the first start to the first look that is sent in
  void ComeBackMuchLater();  // with all lessons learned, and money to spend
  void Remember(const std::string& name);  // a picture of the screen

 private:
  void Step();
  void Drag(Vec2 finger, Vec2 step);  // in ten steps
  Object* Find(std::string_view words);
  std::string Everything();  // that can be read now

  LocalServer server_;
  Engine engine_;
  ShownScreen screen_;
  const std::filesystem::path album_;
  int pictures_ = 0;
};
