#include "wardrobe/pictures/PictureTask.h"

#include "base/io/WholeFile.h"
#include "formats/imaging/PvrWriter.h"

Task PictureTask(const std::string& file, std::string recipe, Draws draw) {
  return PictureElsewhere("Images/2x/" + file, std::move(recipe), std::move(draw));
}

Task PictureElsewhere(const std::string& file, std::string recipe, Draws draw) {
  return {file + ".etc2.pvr", std::move(recipe), [draw = std::move(draw)](const House& house, const std::filesystem::path& path) {
            const Bytes data = Tovani::Imaging::WritePvr(draw(house));
            WriteWholeFile(path, {reinterpret_cast<const char*>(data.data()), data.size()});
          }};
}

Task Later(Task task) {
  task.canWait = true;
  return task;
}

std::string WordsOf(const Tables& tables, int product) {
  const auto order = tables.orders.find(product);
  return order == tables.orders.end() ? "" : order->second.words;
}
