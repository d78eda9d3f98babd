#pragma once
#include <map>
#include <string>

namespace SQLite { class ISQLiteConnection; }
namespace Tovani::Data { struct PathInfo; }

namespace Tovani::IO {

using Settings = std::map<std::string, std::string>;

bool IsHealthy(SQLite::ISQLiteConnection& file);

// A log that belongs to another file hides what stands in this one.
bool IsAnothers(SQLite::ISQLiteConnection& file);

// One wrong byte in the header, and SQLite takes a file as read-only for ever.
bool TakesWrites(SQLite::ISQLiteConnection& file);

// Every setting that a damaged file still gives. Never throws.
Settings ReadableRows(SQLite::ISQLiteConnection& file, const std::string& path);

void StoreRows(SQLite::ISQLiteConnection& file, const Settings& rows);

// Writes a new file beside the damaged one and puts it in its place. At any moment a crash leaves one of the two there.
// The damaged file stays as playerPrefs_crash.db, unless there is one from an earlier repair.
void ReplaceDamagedFile(const Data::PathInfo& damaged, const Settings& rows);

}  // namespace Tovani::IO
