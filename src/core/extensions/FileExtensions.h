#pragma once
#include "base/Bytes.h"
#include "base/io/WholeFile.h"

// Whole files at once. Nothing to write, or no name to write it to, does nothing.
namespace FileExtensions {

inline void SaveTo(std::string_view data, const std::string& path) {
  if (!data.empty() && !path.empty()) WriteWholeFile(path, data);
}
inline void SaveTo(const Bytes& data, const std::string& path) {
  SaveTo(std::string_view(reinterpret_cast<const char*>(data.data()), data.size()), path);
}

inline std::optional<std::string> LoadFrom_AsString(const std::string& path) { return ReadWholeFile(path); }
inline std::optional<Bytes> LoadFrom_AsBytes(const std::string& path) {
  const auto text = ReadWholeFile(path);
  return text ? std::optional(Bytes(text->begin(), text->end())) : std::nullopt;
}

}  // namespace FileExtensions
