#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Somebody who plays on the server itself, so that nobody competes alone.
struct Guest {
  std::string Id, Name;
};

Guest GuestAt(int contest, int place);  // never the same twice in one contest
std::optional<Guest> FindGuest(std::string_view id);

// A number by chance, but always the same one for these.
std::uint32_t Lot(int a, int b = 0);
