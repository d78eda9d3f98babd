#pragma once
#include "data/Remembered.h"
#include "data/sqlite/Row.h"

struct RequestInfo;
namespace Tovani::KIV::Localization { class Request; }

namespace Tovani::KIV::DB {

class Product;
class RequestRequirement;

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

  // Below the content root.
  std::string MoodboardPath() const;
  std::string MoodboardIconPath() const;  // the customer
  std::string FashionPath() const;

  std::shared_ptr<Localization::Request> RequestLang() const;
  std::string Title() const;
  std::string Description() const;
  std::string ShortDescription() const;
  std::string BasicSet() const;

  std::shared_ptr<::RequestInfo> RequestInfo() const;  // a request that the player hasn't seen before gets a record
  bool IsWaitingForResult() const { return false; }
  std::vector<std::shared_ptr<RequestRequirement>> RequestRequirementList() const;
  std::vector<std::shared_ptr<RequestRequirement>> RequestBonusList() const;
  std::vector<std::shared_ptr<RequestRequirement>> RequestRestrictionList() const;
  std::vector<std::shared_ptr<Product>> PresetProduct() const;  // what the customer comes in

 private:
  Remembered<Localization::Request> lang_;
  RememberedList<RequestRequirement> requirements_, bonuses_, restrictions_;
  RememberedList<Product> presetProducts_;
};

}  // namespace Tovani::KIV::DB
