#pragma once
#include "wardrobe/hair/Locks.h"

// Makes one style of the table. What all styles share stands in Hair.cpp, the rest beside its kind: Loose.cpp, Combed.cpp, Round.cpp.
class Hairdresser {
 public:
  Hairdresser(const DressForm& form, const Order& order);
  Garment Make();

 private:
  bool Is(std::initializer_list<std::string_view> cuts) const { return std::ranges::find(cuts, order_.cut) != cuts.end(); }
  void Style();
  Garment::Cover Ears() const;
  float Tips() const;  // how low it hangs on the neutral figure
  void AddCap(float back = 0, bool isCombed = false);
  void AddFringe();

  // ---- from a parting down
  void AddLong();
  void AddLocks(float side, float from, float lift, int count);
  void AddBraids(float side, float lift, int count, int places, int sides);
  void AddCuff(const Path& braid, float far);
  void AddCurtain(float side, float from, float to);
  Path Fallen(float side, float k, float lift) const;
  Path Waved(Path path, float k) const;

  // ---- combed back
  struct Knot {
    Vec3 place;  // on the neutral head
    float size = 0, height = 1;
  };
  struct Frame {  // of something that stands on her head
    Vec3 at, up, away;
    Vec3 Point(float aside, float high, float far) const { return at + Vec3(aside, 0, 0) + up * high + away * far; }
  };
  const Knot* KnotOfStyle() const;
  Frame AddSwept(Vec3 knot, bool isBoth = false);
  void AddCombed(float from, float to, Vec3 knot);
  void AddFromHairline(const std::vector<Path>& paths, float pictures);
  void AddKnot(const Knot& knot);
  void AddPin(const Frame& knot, Vec2 from, Vec2 to, float far);
  void AddWing(float side);
  void AddComb();
  void AddSwoop();
  void AddRinglets();
  void AddPonytail();
  void AddTie(const Frame& tail);
  void AddPlaits();
  void AddPlait(float side, float low);
  void AddGarland(float from, float to, float high, float lift);
  void AddBack();
  Path CombedBack(float k) const;

  // ---- short and round
  void AddPixie();
  void AddTuft(Vec3 from);
  void AddSweptFringe();
  using Growth = std::function<float(const Point&, Vec3 ray)>;
  void AddCurls(Locks& locks, Surface shell, Vec3 middle, const Growth& grown, float part = 1);
  void AddCloud(const Surface& within, Vec3 middle, const Growth& grown);
  void AddAfro();
  void AddPuff();

  const Order& order_;
  const Scalp scalp_;
  Locks loose_, combed_, hairline_, high_, pressed_, thinPressed_, coils_, thinCoils_, braids_, metal_;
  bool hidesEars_ = false;
};
