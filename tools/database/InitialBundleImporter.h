#pragma once
#include "TableImporter.h"
#include "data/db/InitialBundle.h"

class AppDataService;

// Which files of the catalogue come with the game, beyond those that every first start needs.
class InitialBundleImporter : public TableImporter<Tovani::KIV::DB::InitialBundle> {
 public:
  InitialBundleImporter() : TableImporter("KIV Balancing - InitialBundle.csv", {.OnlyRead = true, .Headers = {{"ItemId", "PrimaryKey"}}}) {}

  // Each row with its files below the content root. What has none is said and left out.
  std::vector<std::shared_ptr<Tovani::KIV::DB::InitialBundle>> GetInitialBundleList(const std::string& dbPath);

 protected:
  void Complete(Tovani::KIV::DB::InitialBundle& row) override;

 private:
  std::string PathOf(std::string_view table, std::string_view tag, int id) const;  // empty when there is none

  std::shared_ptr<AppDataService> catalogue_;
};

// Copies them from the folder of what is made to the one that lies beside the program. A file that nobody made yet is left out.
void CopyInitialBundle(const std::string& database, const std::filesystem::path& made, const std::filesystem::path& bundle);
