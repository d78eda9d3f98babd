#include "data/db/Popup.h"

#include "data/Localized.h"
#include "data/localization/Popup.h"

namespace Tovani::KIV::DB {

std::shared_ptr<Localization::Popup> Popup::PopupLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetCPopupById>(PopupId); });
}
std::string Popup::Title() const { return TextOf<&Localization::Popup::Title>(PopupLang()); }
std::string Popup::Text() const { return TextOf<&Localization::Popup::Text>(PopupLang()); }
std::string Popup::ButtonText() const { return TextOf<&Localization::Popup::ButtonText>(PopupLang()); }

}  // namespace Tovani::KIV::DB
