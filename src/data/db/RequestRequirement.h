#pragma once
#include "data/Remembered.h"
#include "data/db/LookRequirement.h"

namespace Tovani::KIV::Localization { class RequestRequirement; }

namespace Tovani::KIV::DB {

// Something that a request asks of a look, rewards or forbids. A hidden one shows once the player has found it.
class RequestRequirement : public SQLite::Row<RequestRequirement>, public LookRequirement {
 public:
  int RequestRequirementId = 0;
  int RequestId = 0;
  int RequirementType = 0;  // a ::RequirementType
  bool HiddenTag = false;
  struct Fields : JoinedFields<FieldList<&RequestRequirement::RequestRequirementId, &RequestRequirement::RequestId,
                                         &RequestRequirement::RequirementType, &RequestRequirement::requireIndex,
                                         &RequestRequirement::HiddenTag>, LookRequirement::Fields> {};

  std::shared_ptr<Localization::RequestRequirement> ReqLang() const;
  std::string Description() const;

 private:
  Remembered<Localization::RequestRequirement> lang_;
};

}  // namespace Tovani::KIV::DB
