#pragma once
#include "server/contests/ContestCalendar.h"

class ContestEntry;
struct World;

std::string PhotoPath(const ContestEntry& entry);  // below the content files

// A player's entry as his game keeps it. Rank and score come with the contest's end.
ContestEntityInfo Describe(const ContestEntry& entry, const RunningContest& contest, const World& world);

// How a guest's look does in a contest.
struct GuestLook {
  int Liking = 0;  // in percent
  VoteRecord Record;
};
std::vector<GuestLook> GuestLooks(const RunningContest& contest, World& world);  // the best first

std::vector<ContestEntityInfo> TopTen(const RunningContest& contest, World& world);
