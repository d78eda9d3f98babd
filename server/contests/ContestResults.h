#pragma once
#include "server/contests/ContestCalendar.h"

class ContestEntry;
struct World;

std::string PhotoPath(const ContestEntry& entry);  // below the content files

// A player's entry as his game keeps it. Rank and score come with the contest's end.
ContestEntityInfo Describe(const ContestEntry& entry, const RunningContest& contest, World& world);

// Has the jury look at what was entered. It must be done again when the look has changed.
void Judge(const ContestEntry& entry, World& world);

// How a guest's look does in a contest.
struct GuestLook {
  int Standing = 0;  // up to 1000: mostly what the jury thinks, and how she is liked
  VoteRecord Record;

  int Liking() const { return Standing / 10; }  // in percent
};
std::vector<GuestLook> GuestLooks(const RunningContest& contest, World& world);  // the best first

std::vector<ContestEntityInfo> TopTen(const RunningContest& contest, World& world);
