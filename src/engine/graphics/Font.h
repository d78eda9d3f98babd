#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// One font file, opened. Several fonts share it.
class FontFace;

struct FontSource {
  std::filesystem::path file;
  bool isEmboldened = false;  // for a font that has no bold letters of its own
  FontSource(const char* file) : file(file) {}
  FontSource(std::filesystem::path file, bool isEmboldened = false) : file(std::move(file)), isEmboldened(isEmboldened) {}
};

// A typeface by its name, and the faces that stand in for letters it lacks: Latin titles with Chinese names in them.
class Font {
 public:
  // Throws std::runtime_error when a file is missing or is no font.
  static std::shared_ptr<const Font> Load(std::string name, const std::vector<FontSource>& sources);

  const std::string& Name() const { return name_; }

  struct Letter {
    const FontFace* face = nullptr;
    unsigned glyph = 0;
    float advance = 0;  // for the size 1
  };
  Letter Find(char32_t letter) const;  // from the first face that has it; else the first face's empty box

  // For the size 1: how far letters reach above the baseline, and from one baseline to the next.
  float Ascent() const;
  float LineHeight() const;

 private:
  std::string name_;
  std::vector<std::shared_ptr<const FontFace>> faces_;
};

// The three fonts that the texts of one script use.
struct FontSet {
  std::shared_ptr<const Font> Title, Bold, Default;
};
