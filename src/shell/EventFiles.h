#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Format.h"
#include "base/Json.h"
#include "shell/FirebaseRemoteConfigService.h"

// What an event of some weeks consists of: lists of rows that are published apart from the game, in a folder of the cloud for each version.
// A record has a member for each list, called as its file:
//   struct CollectionTables {
//     std::vector<std::shared_ptr<Collection>> Collection;  // Collections/1/Collection.json
//     std::vector<CollectionName> Names;                    // Collections/1/zh-TW/language.db.json
//     struct Fields : FieldList<&CollectionTables::Collection, JsonName<"{0}/language.db">(&CollectionTables::Names)> {};
//   };
//   EventFiles::Fetch<CollectionTables>("Collections", version, Weakly(this, [this](auto tables) { if (tables) Begin(*tables); }));
// Each file is downloaded once and read on a worker. The answer comes once, on the main thread, and is none when a file can't be had. One
// that can't be read is fetched anew. In debug mode a newer one takes the old one's place at each start.
class EventFiles {
 public:
  using Setting = FirebaseRemoteConfigService::Tag;
  // That a setting names. Makers have one of their own: in debug mode, or where it goes with the database that they are working on.
  static int Version(Setting released, Setting makers);
  static int Version(Setting released, Setting makers, bool isForMakers);

  template <class Tables>
  static void Fetch(std::string_view feature, int version, std::function<void(std::shared_ptr<Tables>)> done) {
    const auto tables = std::make_shared<Tables>();
    std::vector<File> files;
    Tables::Fields::ForEach(*tables, [&](auto field, auto& rows) {
      const auto read = [tables, &rows](const JsonView& list) { return list.Read(rows); };
      files.push_back({Format("{0}/{1}/{2}.json", feature, version, Format(field.Name, LanguageTag())), read});
    });
    FetchAll(std::move(files), [tables, done = std::move(done)](bool areHere) { done(areHere ? tables : nullptr); });
  }

 private:
  struct File {
    std::string Name;
    std::function<bool(const JsonView& list)> Read;  // on a worker
  };
  class Batch;

  static std::string LanguageTag();
  static void FetchAll(std::vector<File> files, std::function<void(bool areHere)> done);
};
