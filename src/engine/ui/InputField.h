#pragma once
#include <string>

#include "base/Signal.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

enum class Key : int;

// A line or a paragraph that the player writes.
class InputField : public Selectable, public ClickHandler {
  std::string Written;

 public:
  enum class Kind { Standard, Number, Email, Password };

  Ref<::Text> Text, Placeholder;  // the placeholder shows while nothing is written
  Kind ContentKind = Kind::Standard;
  int CharacterLimit = 0;  // 0: none
  bool IsMultiline = false;
  struct Fields : JoinedFields<Selectable::Fields, FieldList<&InputField::Text, &InputField::Placeholder, &InputField::ContentKind,
                                                             &InputField::CharacterLimit, &InputField::IsMultiline,
                                                             &InputField::Written>> {};

  Signal<std::string> Changed;
  Signal<std::string> Submitted;  // Enter or Escape was pressed, or the player went elsewhere
  bool WasCancelled() const { return wasCancelled_; }  // with Escape, the last time

  const std::string& Value() const { return Written; }
  void SetValue(std::string text);  // tells the listeners when that is a change
  void SetContentKind(Kind kind);  // a password becomes readable, and unreadable again
  void Focus();
  void Blur();
  bool HasFocus() const;
  std::size_t CaretPlace() const { return caret_; }  // letters before it
  void Furnish();

  // What the keyboard sends while it has the focus.
  void Type(std::string_view text);
  void Press(Key key);

  void OnCreated() override;
  void OnDisabled() override;
  void OnPointerClick(const PointerEvent& event) override;

 protected:
  float PressedScale() const override { return 1; }

 private:
  bool Accepts(char32_t letter) const;
  void Replace(std::u32string letters);
  void ShowText();
  void SetParagraph();

  std::size_t caret_ = 0;
  bool wasCancelled_ = false;
};
