#pragma once
#include <memory>
#include <optional>
#include <string_view>

#include "engine/graphics/Styles.h"
#include "engine/ui/Graphic.h"

struct Sprite;

// A picture, or a box in one of the theme's styles: card, button, chip. With neither it is only there to be touched.
// The colour tints both.
class Image : public Graphic {
 public:
  std::shared_ptr<::Sprite> Sprite;
  std::optional<BoxStyle> Box;   // drawn when there is no sprite, or behind it when that has an inset
  float Inset = 0;               // of the sprite within the box, on all sides
  float Radius = 0;              // cuts the picture's corners
  bool PreserveAspect = false;
  Fill::Way FillWay = Fill::Way::Whole;
  Side FillStart = Side::Left;
  float FillAmount = 1;          // 0 to 1; beyond that it is full
  bool FillClockwise = true;
  bool IsGrey = false;           // without its colours
  struct Fields : JoinedFields<Graphic::Fields, FieldList<&Image::Sprite, &Image::Box, &Image::Inset, &Image::Radius,
                                                          &Image::PreserveAspect, &Image::FillWay, &Image::FillStart, &Image::FillAmount,
                                                          &Image::FillClockwise, &Image::IsGrey>> {};

  void SetSprite(std::shared_ptr<::Sprite> sprite) { Sprite = std::move(sprite); }
  void SetStyle(std::string_view box);           // by its name in the theme
  void SetNativeSize();                          // one unit for each pixel of the sprite
  void RestartShine(float seconds = 1);          // a band of light crosses the picture once

  SizeWish Wish(Axis axis) const override;
  void Draw(Painter& painter) const override;

 private:
  ::Fill PartShown() const;
  ::Rect PictureRect() const;
  BoxStyle TintedBox() const;
  std::optional<float> Shine() const;

  double shineSince_ = -1e9;
  float shineSeconds_ = 1;
};
