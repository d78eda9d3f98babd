#include "SmallImporters.h"

#include <charconv>

#include "base/Log.h"

using namespace Tovani::KIV::DB;

void ColorTagImporter::Complete(ColorTag& color) {
  NamedImporter::Complete(color);
  const auto refuse = [&](std::string_view why) { Fail("RGBCode", Format("RGB Code format error: {0} ->{1}", why, color.ColorTagId)); };
  const auto code = Text("RGBCode");
  if (!code) refuse("null");
  if (code->size() != 6) refuse("not 6 characters");
  unsigned rgb = 0;
  const char* end = code->data() + code->size();
  if (std::from_chars(code->data(), end, rgb, 16).ptr != end) refuse(*code);
  color.Red = float(rgb >> 16) / 255;
  color.Green = float(rgb >> 8 & 255) / 255;
  color.Blue = float(rgb & 255) / 255;
}

void CategoryImporter::Complete(Category& category) {
  const auto meta = metaCategories_.find(Text("MetaCategory").value_or(""));
  category.MetaCategoryId = meta == metaCategories_.end() ? 0 : meta->second;
}

void GeneralConfigImporter::Begin() {
  const std::string seconds = std::to_string(DateTime::Now().ToLocal().UnixSeconds());
  auto hash = std::make_shared<GeneralConfig>();
  hash->Key = "app_db_hash";
  hash->Value = seconds.substr(seconds.size() - 3);
  LogInfo("app db hash : " + *hash->Value);
  Dao::Create(hash);
  Imported.push_back(std::move(hash));
}
