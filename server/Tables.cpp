#include "server/Tables.h"

#include "server/CloudTree.h"

void CreateTables(SQLite::ISQLiteConnection& memory) {
  memory.Query("pragma busy_timeout = 5000");
  memory.CreateTable<KnownToken>();
  memory.CreateTable<PlayerOwner>();
  memory.CreateTable<PlayerName>();
  memory.CreateTable<CloudLeaf>();
  memory.CreateTable<EmailLogin>();
  memory.CreateTable<SignedInPlayer>();
  memory.CreateTable<PollAnswer>();
}
