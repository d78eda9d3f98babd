#include "avatar/CharacterManager.h"
#include "base/Format.h"
#include "shell/ServiceManager.h"
#include "support/CustomerService.h"
#include "support/StageView.h"

namespace {

std::string Outfit() {
  std::string ids;
  for (const int id : CharacterManager::Instance()->GetEquippedItemIds()) ids += (ids.empty() ? "" : ",") + ToText(id);
  return "{\"EquippedProducts\":[" + ids + "]}";
}

}  // namespace

static const StageAction purchase("Mail: a purchase", [](StageView&) { Service<CustomerService>()->SendPurchaseIssueEmail({}); });
static const StageAction network("Mail: the network", [](StageView&) { Service<CustomerService>()->SendNetworkIssueEmail({}); });
static const StageAction issue("Mail: an issue", [](StageView&) { Service<CustomerService>()->SendFeedbackIssueEmail({}); });
static const StageAction feedback("Mail: feedback", [](StageView&) { Service<CustomerService>()->SendFeedbackEmail(); });
static const StageAction contest("Mail: her outfit", [](StageView&) { Service<CustomerService>()->SendContestMetaDataEmail(Outfit()); });
static const StageAction patch("Mail: a patch", [](StageView&) {
  Service<CustomerService>()->SendPatchEmail("Patch", "What is new:\n", {"ann@atelier.example", "eve@atelier.example"});
});
