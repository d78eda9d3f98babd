#pragma once
#include <memory>
#include <vector>

#include "base/Signal.h"
#include "engine/ui/Graphic.h"

class ParticleAttractor;
struct Sprite;

// Sends out small pictures: coins that fly to the purse, confetti. It is simulated whether or not it is drawn.
class UiParticles : public Graphic {
 public:
  struct Burst {
    float Time = 0;
    int Count = 1;
    int Cycles = 1;
    float Interval = 0.01f;
    struct Fields : FieldList<&Burst::Time, &Burst::Count, &Burst::Cycles, &Burst::Interval> {};
  };

  std::vector<Burst> Bursts;
  std::vector<std::shared_ptr<::Sprite>> Sprites;  // each particle takes the first one
  float Duration = 1, StartLifetime = 1;           // in seconds
  float StartSpeed = 400, StartSize = 60;          // in units
  float Gravity = 0;                               // downwards, units per second squared
  bool PlayOnEnable = false, Loop = false;
  bool FadesOut = false;     // and grows smaller
  bool LeavesTrail = false;  // what has been sent out stays behind when this widget moves
  struct Fields : JoinedFields<Graphic::Fields, FieldList<&UiParticles::Bursts, &UiParticles::Sprites, &UiParticles::Duration,
                                                          &UiParticles::StartLifetime, &UiParticles::StartSpeed,
                                                          &UiParticles::StartSize, &UiParticles::Gravity,
                                                          &UiParticles::PlayOnEnable, &UiParticles::Loop, &UiParticles::FadesOut,
                                                          &UiParticles::LeavesTrail>> {};
  UiParticles() { RaycastTarget = false; }

  void Play();   // from the start
  void Stop();   // sends out no more; those under way go on
  bool IsPlaying() const { return playing_ || !flying_.empty(); }

  void OnEnabled() override;
  void OnFrame() override;
  void Draw(Painter& painter) const override;

 private:
  friend ParticleAttractor;
  struct Flying {
    Vec2 at, speed;
    float age = 0, turn = 0;
  };
  void Send(float from, float to);
  void Move(float seconds);

  std::vector<Flying> flying_;
  bool playing_ = false;
  bool isAttracted_ = false;  // then it is the attractor that ends their life
  float time_ = 0;
  Vec3 place_;  // in the world, at the last step
  unsigned seed_ = 1;
};
