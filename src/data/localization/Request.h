/*
 * Holds one row of request texts, which DB::Request finds by RequestId and reads one member at a
 * time.
 */
#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::Localization {

// The texts of a client's request.
class Request : public SQLite::Row<Request> {
 public:
  int RequestId = 0;
  // Each may be missing by itself, whatever the others hold.
  std::optional<std::string> Title, Description, ShortDescription, BasicSet;
  struct Fields : FieldList<&Request::RequestId, &Request::Title, &Request::Description, &Request::ShortDescription,
                            &Request::BasicSet> {};
};

}  // namespace Tovani::KIV::Localization
