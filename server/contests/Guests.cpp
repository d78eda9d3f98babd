#include "server/contests/Guests.h"

#include <array>
#include <random>
#include <vector>

#include "base/Format.h"
#include "base/Parse.h"

namespace {

constexpr std::string_view Prefix = "guest-";
constexpr auto Names = std::to_array<std::string_view>({
    "Adaeze", "Agnieszka", "Aiko", "Aino", "Alma", "Amélie", "Anahí", "Anouk", "Ayşe", "Beatriz", "Birgit", "Branwen", "Camila", "Chiara",
    "Chipo", "Dalia", "Dorottya", "Eilidh", "Eleni", "Emine", "Esi", "Farah", "Freja", "Gözde", "Greta", "Hana", "Hinemoa", "Ilse", "Imani",
    "Indira", "Ingrid", "Isla", "Jelena", "Jia Hui", "Joana", "Kaiulani", "Katarína", "Keiko", "Khadija", "Lakshmi", "Leilani", "Leonor",
    "Lerato", "Lieke", "Linh", "Lucía", "Maëlle", "Malia", "Marisol", "Mei-Ling", "Milica", "Mireia", "Nadia", "Nakato", "Naledi", "Ngozi",
    "Nilufar", "Noor", "Oksana", "Orla", "Paloma", "Parisa", "Pilar", "Priya", "Quỳnh", "Rania", "Rosalie", "Ruta", "Saga", "Salma",
    "Sanna", "Shirin", "Sigríður", "Siobhán", "Soledad", "Sunniva", "Tamar", "Thandiwe", "Tuuli", "Valentina", "Wanjiru", "Xiomara", "Yael",
    "Yuki", "Yun-seo", "Zeynep", "Zofia", "Zuzana", "Żaneta"});

}  // namespace

static std::uint32_t Draw(std::seed_seq&& seed) {
  std::array<std::uint32_t, 1> lot{};
  seed.generate(lot.begin(), lot.end());
  return lot[0];
}

std::uint32_t Lot(int a, int b) { return Draw(std::seed_seq{a, b}); }

std::uint32_t Lot(int a, std::string_view b) {
  std::vector<int> seed(b.begin(), b.end());
  seed.push_back(a);
  return Draw(std::seed_seq(seed.begin(), seed.end()));
}

Guest GuestWith(int number) { return {number, Format("{0}{1}", Prefix, number), std::string(Names.at(std::size_t(number)))}; }

std::optional<Guest> FindGuest(std::string_view id) {
  if (!id.starts_with(Prefix)) return std::nullopt;
  const auto number = ParseInt(id.substr(Prefix.size()));
  return number && *number >= 0 && *number < int(Names.size()) ? std::optional(GuestWith(*number)) : std::nullopt;
}
