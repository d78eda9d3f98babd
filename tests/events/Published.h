#pragma once
#include <gtest/gtest.h>

#include <string>

#include "base/Format.h"
#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "engine/files/Content.h"
#include "platform/FileRemoteConfig.h"

// All lists of an event, as the build has published them for the version that the game asks for on that day, with the English texts.
template <class Tables>
Tables Published(const std::string& feature, const std::string& setting, DateTime day = {}) {
  const std::string version = FileRemoteConfig::Read(ContentFile("remote_config.json"), day).values[setting];
  EXPECT_FALSE(version.empty()) << setting;
  Tables tables;
  Tables::Fields::ForEach(tables, [&](auto field, auto& rows) {
    const std::string file = Format("downloads/{0}/{1}/{2}.json", feature, version, Format(field.Name, "en"));
    EXPECT_TRUE(JsonText(ReadWholeFile(file).value_or("")).Root().Read(rows)) << file;
  });
  return tables;
}
