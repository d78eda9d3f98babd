#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization { class RequestStar; }

namespace Tovani::KIV::DB {

// The stars that a request gives for a score from Min to Max. Half stars count.
class RequestStar : public SQLite::Row<RequestStar> {
 public:
  int RequestStarId = 0;
  float Star = 0;
  int Min = 0, Max = 0;
  struct Fields : FieldList<&RequestStar::RequestStarId, &RequestStar::Star, &RequestStar::Min, &RequestStar::Max> {};

  std::shared_ptr<Localization::RequestStar> ReqLang() const;
  std::string Description() const;

 private:
  Remembered<Localization::RequestStar> lang_;
};

}  // namespace Tovani::KIV::DB
