#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Math.h"

// What the tables say about a product and its looks: one row of garments.csv, with its category and the numbers of its files.
struct Order {
  int id = 0, category = 0, texture = 0, asset = 0, json = 0;
  std::string name, cut, length, neckline, sleeve, fabric, pattern, trim, fringe;
  std::string jsonData;
  Color mainColour, secondColour;
  float heel = 0, sole = .5f;  // centimetres
  std::vector<int> layers;     // of her that it takes: two things on one layer can't be worn together
  int queue = 0;               // how far outside it lies
  std::string words;           // the whole row: what is made from it is as old as this

  bool Has(std::string_view word) const { return trim.find(word) != std::string::npos; }  // in what the trim column says
  bool HasAny(std::initializer_list<std::string_view> words) const;
};

// Rows of the poses and expressions tables: what each column says.
using Words = std::map<std::string, std::string>;
std::map<int, Words> ReadWords(const std::filesystem::path& table);
std::string Joined(const Words& words);  // all of a row as one text: what is made from it is as old as this

// A table of the game, by its number. One that was cut off says so where a row is missed.
struct NamedRows : std::map<int, Words> {
  std::string table;
  const Words& at(int id) const;
};

struct Tables {
  std::map<int, Order> orders;
  std::multimap<int, int> conflicts;  // between layers
  std::map<int, Words> poses, expressions;
  explicit Tables(const std::filesystem::path& folder);
  NamedRows Read(std::string_view name) const;  // another table of the game
  std::map<int, Words> Scenes() const { return ReadWords(folder_ / "scenes.csv"); }
  bool CanWear(const Order& one, const Order& other) const;  // both at once

 private:
  std::filesystem::path folder_;
};

std::vector<int> NumbersIn(std::string_view text);  // all of them, whatever stands between
Color ColourOf(std::string_view text);  // "#B3122B"; grey when it is none
