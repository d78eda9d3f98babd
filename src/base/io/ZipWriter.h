#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "base/Bytes.h"

// A file to pack, and the name that it gets in the archive, with its folders.
struct FileToPack {
  std::filesystem::path file;
  std::string name;
};

// Writes an archive of these files in this order, whole or not at all, in place of one that is there. Throws when one of
// them can't be read.
void WriteZip(const std::filesystem::path& archive, const std::vector<FileToPack>& files);

struct DataToPack {
  std::string name;
  Bytes data;
};

// The same for what is in memory. Equal entries make equal archives, whenever they are written.
void WriteZip(const std::filesystem::path& archive, const std::vector<DataToPack>& entries);
