#include "base/Format.h"
#include "wardrobe/pictures/PictureTask.h"
#include "wardrobe/pictures/Thumbnail.h"

namespace {

// Where the game looks for a product's picture: by its package, or by its data where it has none.
std::string FileOf(const Order& order) { return order.asset != 0 ? Format("3DPackages/Asset/{0}", order.asset) : Format("3DPackages/Json/{0}", order.json); }

void AddProductPictures(Worklist& list, const Tables& tables) {
  for (const auto& [id, order] : tables.orders)
    if (CanShow(order))
      list.push_back(PictureTask(FileOf(order), order.words, [&order](const House& house) { return ThumbnailOf(house, order); }));
  for (const auto& [id, row] : tables.poses)
    list.push_back(PictureTask(Format("Animation/icon/{0}", id), Joined(row), [id](const House& house) { return ThumbnailOfPose(house, id); }));
  for (const auto& [id, row] : tables.expressions)
    list.push_back(PictureTask(Format("Animation/icon/{0}", id), Joined(row), [id](const House& house) { return ThumbnailOfExpression(house, id); }));
}

const Adds productPictures(AddProductPictures);

}  // namespace
