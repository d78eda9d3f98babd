#pragma once
#include <gtest/gtest.h>

#include <limits>

#include "base/Json.h"
#include "platform/CloudDatabase.h"
#include "server/CloudTree.h"

// The server's own tree, without a server between. It hears no more updates than a test allows: so a game is killed after any of them.
struct TreeInMemory : CloudDatabase {
  SQLite::SQLiteConnection memory{":memory:"};
  std::string last;  // update
  int updates = 0, mostUpdates = std::numeric_limits<int>::max();

  TreeInMemory() { memory.CreateTable<CloudLeaf>(); }
  void Update(const std::string& playerId, const std::string& changes) override {
    if (++updates > mostUpdates) return;
    const JsonText text(last = changes);
    EXPECT_TRUE(UpdateCloud(memory, playerId, text.Root())) << changes;
  }
  void WhenStored(const std::string&, std::function<void()> action) override {
    if (updates <= mostUpdates) action();
  }
  void Read(const std::string& playerId, OnRead onRead) override { onRead(ReadCloud(memory, playerId), ""); }
};
