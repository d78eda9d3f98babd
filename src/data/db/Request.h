#pragma once
#include "data/sqlite/Row.h"

namespace Tovani::KIV::DB {

// A customer's wish for a look.
class Request : public SQLite::Row<Request> {
 public:
  int RequestId = 0;
  int OptionalZoomLevel = 0;
  int OptionalRotateAngle = 0;
  int Xp = 0;
  int ReqTicket = 0;  // the fee
  int CustomerId = 0;
  struct Fields : FieldList<&Request::RequestId, &Request::OptionalZoomLevel, &Request::OptionalRotateAngle, &Request::Xp,
                            &Request::ReqTicket, &Request::CustomerId> {};
};

}  // namespace Tovani::KIV::DB
