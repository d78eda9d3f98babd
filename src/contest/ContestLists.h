#pragma once
#include <optional>

#include "contest/ContestService.h"

// The contests that are on, kept until one of them opens or closes. They outlive the lobby: the device's reminders speak of them too.
class ContestLists : public NotifyPropertyBase {
 public:
  using List = std::optional<ContestService::Contests>;  // none until the server has told it
  // Each is raised when it has come, but for the submitted ones: the active ones wait for them, so that a lobby is built once.
  List Active, Upcoming, Submitted, Voting;

  void Refresh();  // asks for those that are missing, empty or outdated
  void Renew();    // each second: the same, once somebody has asked for them, and not too often

 private:
  bool IsOutdated() const;
  void CheckDate();
  template <auto Which> void Ask(const std::function<void(ContestService::Then<ContestService::Contests>)>& ask);

  DateTime askedAt_, triedAt_;
  bool hasToldDate_ = false;
};
