#pragma once
#include <string_view>

#include "server/Call.h"

struct World;

// Each action has a file of its own and a line in the table of Actions.cpp.
Answer RunAction(std::string_view name, const Call& call, World& world);

Answer ReadCloudRecord(const Call& call, World& world);
Answer SignIn(const Call& call, World& world);
Answer SubmitProfilePicture(const Call& call, World& world);
Answer TellTime(const Call& call, World& world);
Answer UpdateCloudRecord(const Call& call, World& world);
Answer UpdateUserName(const Call& call, World& world);
Answer UploadSupportFile(const Call& call, World& world);
