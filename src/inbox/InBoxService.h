#pragma once
#include <memory>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "inbox/InBoxObject.h"
#include "platform/PushMessages.h"

// Puts messages into the player's inbox: letters from the makers and from the House, results, and questions. A message's id says
// what it is about, so that nothing comes twice.
class InBoxService : public Mortal {
 public:
  using Message = std::shared_ptr<InBoxObject>;

  void Init();
  void GetInBoxList();  // looks for new ones
  static void GetResults();  // only for those that are out
  static int RenewTexts();  // of how many messages, in the language that the player has chosen now; they stay read and collected

  // What a push message says, or none when it is of a kind that can't be sent.
  static Message CreateInBoxObject(const PushMessages::Message& sent);
  static Message WelcomeLetter();  // none when the game has no such letter
  static std::string GetInBoxIcon(InBoxObjectType type);

 private:
  static void OnMessageReceived(const PushMessages::Message& sent);
  static void AddCareerResults();
  static void AskForContestResults();
  static void AddWelcome();
  void FetchPolls();
  static void TakePolls(const std::vector<InBoxPoll>& polls);

  bool isLoadingPolljoy_ = false;
};
