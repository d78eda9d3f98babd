#include "wardrobe/Worklist.h"

#include <unistd.h>

#include <cstdio>
#include <fstream>

#include "base/Format.h"
#include "base/io/WholeFile.h"
#include "wardrobe/geometry/Parallel.h"

namespace {

std::uint64_t HashOf(std::string_view text, std::uint64_t hash = 14695981039346656037u) {
  for (const char c : text) hash = (hash ^ std::uint8_t(c)) * 1099511628211u;
  return hash;
}

// What was made before, by file: a number for all that it was made from.
using Stamps = std::map<std::string, std::uint64_t>;
std::string StampFile(bool canWait) { return canWait ? "later.stamps" : "wardrobe.stamps"; }

Stamps ReadStamps(const std::filesystem::path& folder, const std::string& name) {
  Stamps stamps;
  std::ifstream file(folder / name);
  std::string made;
  for (std::uint64_t stamp = 0; file >> stamp && file.get() && std::getline(file, made);)
    if (std::filesystem::exists(folder / made)) stamps[made] = stamp;
  return stamps;
}

std::string TextOf(const Stamps& stamps) {
  std::string text;
  for (const auto& [name, stamp] : stamps) text += Format("{0} {1}\n", stamp, name);
  return text;
}

// Another program, or another figure, makes everything anew.
std::uint64_t HashOfMakers(const std::filesystem::path& content) {
  const auto program = ReadWholeFile("/proc/self/exe"), figure = ReadWholeFile(content / "figure/figure.gz");
  return HashOf(figure.value(), HashOf(program.value()));
}

// In a terminal on one line, elsewhere with each tenth.
void TellProgress(int done, int all) {
  static const bool isTerminal = isatty(STDOUT_FILENO);
  if (!isTerminal && done * 10 / all == (done - 1) * 10 / all) return;
  std::printf("%s%d of %d%s", isTerminal ? "\r" : "", done, all, isTerminal && done < all ? "" : "\n");
  std::fflush(stdout);
}

// Returns how many could not be made. These lose their stamp, so that the next build tries them again.
int MakeEach(const std::vector<const Task*>& tasks, const std::filesystem::path& content, const std::filesystem::path& folder,
             Stamps& stamps) {
  const House house(content);
  std::mutex mutex;
  int done = 0, failed = 0;
  InParallel(int(tasks.size()), [&](int i) {
    const Task& task = *tasks[std::size_t(i)];
    try {
      std::filesystem::create_directories((folder / task.file).parent_path());
      task.make(house, folder / task.file);
    } catch (const std::exception& error) {
      const std::lock_guard lock(mutex);
      std::fprintf(stderr, "%s: %s\n", task.file.c_str(), error.what());
      stamps.erase(task.file);
      ++failed;
    }
    const std::lock_guard lock(mutex);
    TellProgress(++done, int(tasks.size()));
  });
  return failed;
}

using Part = void (*)(Worklist& list, const Tables& tables);

std::vector<Part>& Parts() {
  static std::vector<Part> parts;
  return parts;
}

}  // namespace

Adds::Adds(Part part) { Parts().push_back(part); }

Worklist Everything(const Tables& tables) {
  Worklist list;
  for (const Part part : Parts()) part(list, tables);
  return list;
}

int Make(Worklist list, bool canWait, const std::filesystem::path& content, const std::filesystem::path& folder) {
  std::erase_if(list, [canWait](const Task& task) { return task.canWait != canWait; });
  const Stamps before = ReadStamps(folder, StampFile(canWait));
  const std::uint64_t makers = HashOfMakers(content);
  Stamps after;
  std::vector<const Task*> left;
  for (const Task& task : list) {
    const std::uint64_t stamp = HashOf(task.recipe, makers);
    after[task.file] = stamp;
    if (const auto made = before.find(task.file); made == before.end() || made->second != stamp) left.push_back(&task);
  }
  for (const auto& [name, stamp] : before)
    if (!after.contains(name)) std::filesystem::remove(folder / name);
  const int failed = left.empty() ? 0 : MakeEach(left, content, folder, after);
  const std::string stamps = TextOf(after);
  // Clothes are cut to lie over one another. Whoever has stored some of a wardrobe with another name gets all of them anew.
  if (!canWait && !left.empty()) WriteWholeFile(folder / "Avatar/Figure.txt", ToText(HashOf(stamps)));
  SyncFiles(folder);  // or a power cut could leave the stamps, and empty files
  WriteWholeFile(folder / StampFile(canWait), stamps);
  if (failed > 0) throw std::runtime_error(Format("{0} files could not be made", failed));
  return int(left.size());
}
