#pragma once
#include <memory>

#include "engine/data/Math.h"
#include "engine/data/SpriteAtlas.h"
#include "shell/SceneManager.h"
#include "ui/MainUIAtlas.h"

// The small pictures that all screens share, and the colours in which screens say how things stand.
class AtlasManager : public SceneManager<AtlasManager> {
 public:
  std::shared_ptr<const SpriteAtlas> MainUIAtlas, BrandAtlas;

  Color LikeOnColor, LikeOffColor, FlagTop10Color, FlagDiscountColor, FlagNewColor, NormalColor, LightGrey, PositiveColor, NegativeColor,
      ReadyColor, RedLockColor, DarkTextColor, LightTextColor;

  void OnCreated() override;
};
