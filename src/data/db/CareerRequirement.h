/*
 * Joins a career stage's id to the general demands on a look, so that one row holds both.
 */
#pragma once
#include "data/Remembered.h"
#include "data/db/LookRequirement.h"

namespace Tovani::KIV::Localization { class CareerRequirement; }

namespace Tovani::KIV::DB {

// Something that a career stage asks of a look.
class CareerRequirement : public SQLite::Row<CareerRequirement>, public LookRequirement {
 public:
  int CareerRequirementId = 0;
  int CareerId = 0;
  // requireIndex is inherited, but it is listed here beside the ids, ahead of the columns that
  // LookRequirement::Fields adds.
  struct Fields : JoinedFields<FieldList<&CareerRequirement::CareerRequirementId, &CareerRequirement::CareerId,
                                         &CareerRequirement::requireIndex>, LookRequirement::Fields> {};

  std::shared_ptr<Localization::CareerRequirement> ReqLang() const;
  std::string Description() const;

 private:
  Remembered<Localization::CareerRequirement> lang_;
};

}  // namespace Tovani::KIV::DB
