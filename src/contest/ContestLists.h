#pragma once
#include <optional>

#include "contest/ContestService.h"

// The contests that are on, kept until one of them opens or closes. They outlive the lobby: the device's reminders speak of them too.
class ContestLists : public NotifyPropertyBase {
 public:
  using List = std::optional<ContestService::Contests>;  // none until the server has told it
  List Active, Upcoming, Submitted, Voting;  // each is raised when it has come

  void Refresh();  // asks for those that are missing, empty or outdated

 private:
  bool IsOutdated() const;
  template <auto Which> void Ask(const std::function<void(ContestService::Then<ContestService::Contests>)>& ask);

  DateTime askedAt_;
};
