/*
 * A challenge requirement that is tied to a request by RequestId and takes its description from
 * the localised texts.
 */
#pragma once
#include "data/Remembered.h"
#include "data/db/ChallengeRequirement.h"

namespace Tovani::KIV::Localization { class RequestRequirement; }

namespace Tovani::KIV::DB {

class RequestRequirement : public SQLite::Row<RequestRequirement>, public ChallengeRequirement {
 public:
  int RequestRequirementId = 0;
  int RequestId = 0;
  // Joins the two ids with the base's own list, so that one row covers both parts of the object.
  struct Fields : JoinedFields<FieldList<&RequestRequirement::RequestRequirementId, &RequestRequirement::RequestId>,
                               ChallengeRequirement::Fields> {};

  std::shared_ptr<Localization::RequestRequirement> ReqLang() const;
  std::string Description() const override;

 private:
  Remembered<Localization::RequestRequirement> lang_;
};

}  // namespace Tovani::KIV::DB
