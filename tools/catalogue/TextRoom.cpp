#include <algorithm>

#include "Rules.h"
#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "engine/ui/Theme.h"

namespace {

// Where the texts of a table are shown: in a widget of a layout, within something as wide as that.
struct Room {
  const char *Table, *Text, *Layout, *Widget;
  float Around = 0;
};
constexpr Room Rooms[] = {{"Career", "Title", "CareerElementView", "Title"},
                          {"Career", "Description", "CareerElementView", "Description"},
                          {"Contest", "Title", "ContestElementView", "Title"},
                          {"Contest", "ShowDescription", "ContestElementView", "Description"},
                          {"ContestGoal", "Title", "ContestGoalView", "Title", 984},
                          {"ContestGoal", "Description", "ContestGoalView", "Description", 984},
                          {"Product", "Name", "ProductStoreElementView", "ProductName", 480},
                          {"Sticker", "Title", "StickerElementView", "Title", 312},
                          {"StickerAlbum", "Title", "StickerAlbumElementView", "Title", 480}};

JsonView Find(JsonView object, std::string_view name) {
  std::string own;
  if (object["name"].Read(own) && own == name) return object;
  for (std::size_t i = 0; i < object["children"].Size(); ++i)
    if (const JsonView found = Find(object["children"].At(i), name)) return found;
  return {};
}

// Sets texts as the screen would, down to its smallest letters.
class Setter {
 public:
  Setter(const std::filesystem::path& content, const Room& room)
      : json_(ReadWholeFile(content / "layouts" / Format("{0}.json", room.Layout)).value_or("")) {
    const JsonView widget = Find(json_.Root(), room.Widget);
    if (!widget["size"].At(0).Read(box_.x) || !widget["size"].At(1).Read(box_.y))
      throw std::runtime_error(Format("{0} has no {1}", room.Layout, room.Widget));
    if (box_.x <= 0) box_.x += room.Around;
    style_ = Theme::Instance().ReadLabel(widget["Text"]["Style"]).text;
  }
  bool IsCut(const std::string& text) const {
    const auto lines = TextLayout::Of(text, style_, box_)->Lines();
    return !lines.empty() && lines.back().ends_with("…") && !text.ends_with("…");
  }

 private:
  const JsonText json_;
  TextStyle style_;
  Vec2 box_;
};

}  // namespace

void CheckTextRoom(const Catalogue& catalogue, Findings& findings) {
  for (const Room& room : Rooms) {
    const Setter setter(catalogue.Content, room);
    Sheet sheet(Format("KIV Localization - {0}.csv", room.Table));
    sheet.ForEachRow([&] {
      for (const std::string& header : sheet.Headers())
        if (header.starts_with(Format("{0}-", room.Text)) && setter.IsCut(sheet[header]))
          findings.Add(room.Table, sheet.Id(), "{0} is too long for {1}: {2}", header, room.Layout, sheet[header]);
    });
  }
}
