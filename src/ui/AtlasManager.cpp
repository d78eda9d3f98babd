#include "ui/AtlasManager.h"

#include "engine/ui/Template.h"
#include "engine/ui/Theme.h"

void AtlasManager::OnCreated() {
  if (!BecomeInstance()) return;
  MainUIAtlas = Templates::Sprites();
  BrandAtlas = std::make_shared<SpriteAtlas>();  // brands have no logos yet
  const Theme& theme = Theme::Instance();
  LikeOnColor = FlagDiscountColor = RedLockColor = NegativeColor = theme.Color("rose");
  LikeOffColor = LightGrey = theme.Color("quiet");
  FlagTop10Color = theme.Color("gold");
  FlagNewColor = PositiveColor = ReadyColor = theme.Color("green");
  NormalColor = LightTextColor = theme.Color("white");
  DarkTextColor = theme.Color("ink");
}
