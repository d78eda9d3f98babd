#include "wardrobe/pictures/PictureTask.h"

#include "base/io/WholeFile.h"
#include "formats/imaging/PvrWriter.h"

Task PictureTask(const std::string& file, std::string recipe, std::function<Picture(const House& house)> draw) {
  return {"Images/2x/" + file + ".etc2.pvr", std::move(recipe), [draw = std::move(draw)](const House& house, const std::filesystem::path& path) {
            const Bytes data = Tovani::Imaging::WritePvr(draw(house));
            WriteWholeFile(path, {reinterpret_cast<const char*>(data.data()), data.size()});
          }};
}
