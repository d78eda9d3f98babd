/*
 * Gives a request its picture paths, its texts, its lists and the player's record of it. Texts and
 * lists are looked up through services by RequestId or CustomerId and go through the remembered
 * members, so both ids must be filled in before the first call. RequestInfo() works differently:
 * it asks the player's records and, finding none, adds one and announces the change, although it
 * is const.
 */
#include "data/db/Request.h"

#include "base/Format.h"
#include "challenges/RequestService.h"
#include "data/AppDataService.h"
#include "data/Localized.h"
#include "data/db/AvatarCustomer.h"
#include "data/db/RequestRequirement.h"
#include "data/localization/Request.h"
#include "player/PlayerRecord.h"

namespace Tovani::KIV::DB {

namespace {
// Hands out a bare pointer, so something else must keep the service alive while a caller uses it.
auto Requests() { return Service<RequestService>().operator->(); }
}

// A RequestId of 12 gives "Images/2x/Request/moodboard/12.etc2.pvr".
std::string Request::MoodboardPath() const { return Format("Images/2x/Request/moodboard/{0}.etc2.pvr", RequestId); }
// Goes by CustomerId, so requests of the same customer share one icon.
std::string Request::MoodboardIconPath() const { return Format("Images/2x/Request/moodboard/avatar/{0}.etc2.pvr", CustomerId); }
std::string Request::FashionPath() const { return Format("Images/2x/Request/fashion/{0}.etc2.pvr", RequestId); }

std::shared_ptr<Localization::Request> Request::RequestLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetRequestById>(RequestId); });
}
std::string Request::Title() const { return TextOf<&Localization::Request::Title>(RequestLang()); }
std::string Request::Description() const { return TextOf<&Localization::Request::Description>(RequestLang()); }
std::string Request::ShortDescription() const { return TextOf<&Localization::Request::ShortDescription>(RequestLang()); }
std::string Request::BasicSet() const { return TextOf<&Localization::Request::BasicSet>(RequestLang()); }

// Whoever hears of the change finds the record stored: a list that asks each request for its record would otherwise go round.
std::shared_ptr<::RequestInfo> Request::RequestInfo() const {
  // Without this early return, each call would make a fresh locked record and announce it again.
  if (const auto known = PlayerRecord<&UserDataService::RequestInfoDic>(RequestId)) return known;
  const auto requests = Requests();
  const auto info = requests->CreateRequestInfo(*this, RequestStatus::LOCK, false);
  Service<UserDataService>()->UpdateRequestInfo(info);
  requests->OnPropertyChanged<&RequestService::RequestListChanged>();
  return info;
}

std::vector<std::shared_ptr<RequestRequirement>> Request::RequestRequirementList() const {
  return requirements_.Or([this] { return Requests()->GetRequestRequirementListByRequestId(RequestId); });
}
std::vector<std::shared_ptr<RequestRequirement>> Request::RequestBonusList() const {
  return bonuses_.Or([this] { return Requests()->GetRequestBonusListByRequestId(RequestId); });
}
std::vector<std::shared_ptr<RequestRequirement>> Request::RequestRestrictionList() const {
  return restrictions_.Or([this] { return Requests()->GetRequestRestrictionListByRequestId(RequestId); });
}

// A CustomerId of 0 or less is not looked up, and an unknown customer has no products: both give
// an empty list. The lambda names its return type because a bare {} gives the compiler nothing to
// deduce it from.
std::vector<std::shared_ptr<Product>> Request::PresetProduct() const {
  return presetProducts_.Or([this]() -> std::vector<std::shared_ptr<Product>> {
    if (CustomerId <= 0) return {};
    const auto customer = Service<AppDataService>()->GetAvatarCustomerByCustomerId(CustomerId);
    if (!customer) return {};
    return customer->PresetProductList();
  });
}

}  // namespace Tovani::KIV::DB
