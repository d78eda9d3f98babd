#pragma once
#include "wardrobe/garments/Garment.h"

// What stands or lies around the neck, from one side of the front over the back to the other.
struct Collar {
  float lift = .1f;   // how far the cloth that it is sewn to lies from the skin
  float gap = .1f;    // how far it is open in front, as half an angle
  Path front = {};    // where it goes on below the neck: the edge of her left side, downwards
  bool isShawl = false;         // then it narrows towards its ends
  const Mould* over = nullptr;  // what it lies on, and `lift` is counted from, if that isn't her body
};
Surface StandCollar(const DressForm& form, const Collar& collar, float tall, float thick = .03f);
Surface RolledCollar(const DressForm& form, float lift);  // close around the neck, folded down over itself
// "leaf": how broad it falls; "point": how much more in front.
Surface TurnedCollar(const DressForm& form, const Collar& collar, float leaf, float point);
Path RimOf(const Surface& turnedCollar);  // its lower edge, from one end to the other
// Lying on the back. Below a hijab there is none, nor what is sewn to it.
Piece HoodDown(const DressForm& form, const Collar& collar, const Fabric& fabric);
