#pragma once
#include <string_view>

#include "server/Call.h"

struct World;

// Asks players what they think, and remembers who has answered. The questions stand in the cloud's polls.json.
//   registerSession.json  smartget.json  response/TOKEN.json
Answer AnswerPoll(std::string_view what, const Call& call, World& world);
