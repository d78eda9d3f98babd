#include "ui/AtlasManager.h"

#include "engine/files/Content.h"
#include "engine/ui/Theme.h"

void AtlasManager::OnCreated() {
  if (!BecomeInstance()) return;
  MainUIAtlas = SpriteAtlas::Load(ContentFile("icons/main.json"));
  BrandAtlas = std::make_shared<SpriteAtlas>();  // brands have no logos yet
  const Theme& theme = Theme::Instance();
  LikeOnColor = FlagDiscountColor = RedLockColor = NegativeColor = theme.Color("rose");
  LikeOffColor = LightGrey = theme.Color("quiet");
  FlagTop10Color = theme.Color("gold");
  FlagNewColor = PositiveColor = ReadyColor = theme.Color("green");
  NormalColor = LightTextColor = theme.Color("white");
  DarkTextColor = theme.Color("ink");
}
