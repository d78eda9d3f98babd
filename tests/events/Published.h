#pragma once
#include <gtest/gtest.h>

#include <string>

#include "base/Format.h"
#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "engine/files/Content.h"

// All lists of an event, as the build has published them for the version that the game asks for, with the English texts.
template <class Tables>
Tables Published(const std::string& feature, const std::string& setting) {
  int version = 0;
  const JsonText settings(ReadWholeFile(ContentFile("remote_config.json")).value());
  EXPECT_TRUE(settings.Root()[setting].Read(version)) << setting;
  Tables tables;
  Tables::Fields::ForEach(tables, [&](auto field, auto& rows) {
    const std::string file = Format("downloads/{0}/{1}/{2}.json", feature, version, Format(field.Name, "en"));
    EXPECT_TRUE(JsonText(ReadWholeFile(file).value_or("")).Root().Read(rows)) << file;
  });
  return tables;
}
