#pragma once
#include "base/Format.h"
#include "challenges/RequirementType.h"
#include "data/AppDataService.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "shell/ServiceManager.h"

// What a challenge asks, rewards or forbids. Its kind names the table: "battle", "request".
template <class Row>
std::vector<std::shared_ptr<Row>> RequirementRows(std::string_view kind, int challengeId, RequirementType type) {
  const std::string sql = Format("select * from {0}_requirement where {0}_id = ? and requirement_type = ?", kind);
  return Service<AppDataService>()->Connection->Query<Row>(sql, challengeId, type);
}
