#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// A file's whole content, or none when it can't be read.
std::optional<std::string> ReadWholeFile(const std::filesystem::path& file);

// Replaces the file in one go: readers, and the next start after a crash or a power cut, find the old content or the new,
// never a part.
// Makes missing folders. Throws when the content can't be stored; the old one is then still there.
enum class FileAccess { Everybody, OwnerOnly };
void WriteWholeFile(const std::filesystem::path& file, std::string_view content, FileAccess readers = FileAccess::Everybody);

// Renames a damaged file to "name.damaged", out of the way of a new one. Somebody may still want what it holds.
void PutAside(const std::filesystem::path& file);

// For hundreds of files at once: only after SyncFiles() do they survive a power cut, too.
void WriteOneOfMany(const std::filesystem::path& file, std::string_view content);
void SyncFiles(const std::filesystem::path& folder);

// Makes a copy as old as what it was made from. With the day on which it was made it would pass for newer than all that a server has.
void TakeDate(const std::filesystem::path& copy, const std::filesystem::path& original);

// Where a name from outside lies below a folder; none when it names no file there or would lead out of it.
// A leading "/" counts for nothing, as if the name were appended to the folder's.
std::optional<std::filesystem::path> PathInside(const std::filesystem::path& folder, std::string_view name);
