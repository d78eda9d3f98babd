#include "engine/ui/UiParticles.h"

#include <cmath>

#include "engine/data/Texture.h"
#include "engine/graphics/Painter.h"
#include "engine/loop/Engine.h"

namespace {

// Small and the same on every machine, so that tests see what players see.
float NextPart(unsigned& seed) {
  seed = seed * 1664525u + 1013904223u;
  return float(seed >> 8) / float(1u << 24);
}

}  // namespace

void UiParticles::OnEnabled() {
  if (PlayOnEnable) Play();
}

void UiParticles::Play() {
  flying_.clear();
  playing_ = true;
  time_ = 0;
  place_ = Owner().Position();
  Send(-1, 0);
}

void UiParticles::Stop() { playing_ = false; }

void UiParticles::OnFrame() {
  const float seconds = Engine::Instance().Time.delta;
  Move(seconds);
  if (!playing_) return;
  Send(time_, time_ + seconds);
  time_ += seconds;
  bool more = time_ < Duration;
  for (const Burst& burst : Bursts) more |= time_ < burst.Time + burst.Interval * float(burst.Cycles - 1);
  if (more) return;
  playing_ = Loop;
  time_ = 0;
  if (Loop) Send(-1, 0);
}

// What is due after `from` and not after `to`.
void UiParticles::Send(float from, float to) {
  for (const Burst& burst : Bursts)
    for (int cycle = 0; cycle < burst.Cycles; ++cycle) {
      const float due = burst.Time + burst.Interval * float(cycle);
      for (int i = 0; due > from && due <= to && i < burst.Count; ++i) {
        const float way = NextPart(seed_) * 6.2831853f, speed = StartSpeed * (0.5f + 0.5f * NextPart(seed_));
        flying_.push_back({{}, Vec2{std::cos(way), std::sin(way)} * speed, 0, NextPart(seed_) * 360});
      }
    }
}

void UiParticles::Move(float seconds) {
  const Vec3 before = std::exchange(place_, Owner().Position());
  const Vec2 back = LeavesTrail ? Owner().WorldToLocal().Direction(before - place_).Flat() : Vec2();
  for (Flying& one : flying_) {
    one.at += back;
    one.speed.y -= Gravity * seconds;
    one.at += one.speed * seconds;
    one.age += seconds;
  }
  std::erase_if(flying_, [&](const Flying& one) { return one.age >= StartLifetime && !isAttracted_; });
}

void UiParticles::Draw(Painter& painter) const {
  if (Sprites.empty() || !Sprites.front()) return;
  std::vector<Particle> particles;
  for (const Flying& one : flying_) {
    const float left = FadesOut ? std::max(0.f, 1 - one.age / StartLifetime) : 1;
    particles.push_back({one.at, StartSize * left, one.turn, Color.WithAlpha(Color.a * left)});
  }
  painter.DrawParticles(*Sprites.front(), std::move(particles));
}
