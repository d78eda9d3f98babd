#include "dressup/Bookmark.h"

#include "core/extensions/ImageExtensions.h"
#include "data/db/Product.h"
#include "ui/AtlasManager.h"
#include "ui/MainUIAtlas.h"

void ShowBookmark(Image& heart, const Tovani::KIV::DB::Product& product) {
  const auto picture = product.HasBookmark() ? MainUIAtlas::LikeOn : MainUIAtlas::LikeOff;
  ImageExtensions::SetSprite(heart, *AtlasManager::Instance()->MainUIAtlas, picture);
}
