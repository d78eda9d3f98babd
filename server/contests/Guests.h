#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct Call;
struct World;

// Somebody who plays on the server itself, so that nobody competes alone.
struct Guest {
  int Number = 0;
  std::string Id, Name;
};

Guest GuestWith(int number);
std::optional<Guest> FindGuest(std::string_view id);

// Her record in the cloud, for those who look at her profile.
std::string ProfileOf(const Guest& guest, const Call& call, World& world);
std::string ProfileIn(const std::string& record);  // the same of a player's

// A number by chance, but always the same one for these.
std::uint32_t Lot(int a, int b = 0);
std::uint32_t Lot(int a, std::string_view b);
