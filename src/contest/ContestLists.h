#pragma once
#include <optional>

#include "contest/ContestService.h"

// The contests that are on, kept until one of them opens or closes. They outlive the lobby: the device's reminders speak of them too.
class ContestLists : public NotifyPropertyBase {
 public:
  using List = std::optional<ContestService::Contests>;  // none until the server has told it
  List Active, Upcoming, Submitted, Voting;
  bool HasNews = true;  // raised when one of them has come

  void Refresh();  // asks for those that are missing, empty or outdated

 private:
  bool IsOutdated() const;
  void Ask(List& list, const std::function<void(ContestService::Then<ContestService::Contests>)>& ask);

  DateTime askedAt_;
};
