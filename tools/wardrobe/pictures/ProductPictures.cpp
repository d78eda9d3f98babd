#include "base/Format.h"
#include "wardrobe/pictures/PictureTask.h"
#include "wardrobe/pictures/Thumbnail.h"

namespace {

void AddProductPictures(Worklist& list, const Tables& tables) {
  for (const auto& [id, order] : tables.orders)
    if (CanMake(order))
      list.push_back(PictureTask(Format("3DPackages/Asset/{0}", order.asset), order.words, [&order](const House& house) { return ThumbnailOf(house, order); }));
}

const Adds productPictures(AddProductPictures);

}  // namespace
