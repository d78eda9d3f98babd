#pragma once
#include <functional>

#include "base/Ref.h"
#include "data/localization/LanguageInfo.h"

// Brings the game to where a player can begin: the remote settings, the time, a token of the server, the catalogue, and the
// texts of a language. What can't be had is said by the managers, which ask the player to try again.
class GameStart : public Mortal {
 public:
  using LanguageInfo = Tovani::KIV::Localization::LanguageInfo;

  GameStart(LanguageInfo language, std::function<void()> onReady) : language_(std::move(language)), onReady_(std::move(onReady)) {}
  void Run();

 private:
  void FetchSettings();
  void SetClock();
  void LoadCatalogue();
  bool OpenCatalogue(const std::string& name);
  void LoadTexts();

  const LanguageInfo language_;
  const std::function<void()> onReady_;
};
