#include "engine/ui/InputField.h"

#include <algorithm>

#include "base/Utf8.h"
#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Caret.h"
#include "engine/ui/Furniture.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

namespace {

// The next one of the smallest group that has others; after the last comes the first.
void FocusAfter(InputField& field) {
  for (const Object* group = field.Owner().Parent(); group; group = group->Parent()) {
    const auto fields = group->GetAllInChildren<InputField>(false);
    if (fields.size() < 2) continue;
    const auto next = std::ranges::find(fields, Ref<InputField>(&field)) + 1;
    return (next == fields.end() ? fields.front() : *next)->Focus();
  }
}

}  // namespace

void InputField::SetValue(std::string text) {
  if (text == Written) return;
  Written = std::move(text);
  caret_ = std::min(caret_, ToLetters(Written).size());
  ShowText();
  Changed.Emit(Written);
}

void InputField::Replace(std::u32string letters) {
  if (CharacterLimit > 0 && letters.size() > std::size_t(CharacterLimit)) letters.resize(std::size_t(CharacterLimit));
  caret_ = std::min(caret_, letters.size());
  SetValue(ToUtf8(letters));
}

void InputField::SetContentKind(Kind kind) {
  ContentKind = kind;
  ShowText();
}

void InputField::ShowText() {
  const std::u32string letters = ToLetters(Written);
  if (Text) Text->SetText(ContentKind == Kind::Password ? ToUtf8(std::u32string(letters.size(), U'•')) : Written);
  if (Placeholder) Placeholder->Owner().SetActive(Written.empty());
}

// Focus

void InputField::OnCreated() {
  if (Text) Text->Style.rich = false;  // what players write is shown as it stands
  if (Text && IsMultiline) SetParagraph();
  ShowText();
}

// From the top on, and smaller when there is much of it.
void InputField::SetParagraph() {
  constexpr float Margins = 48;
  Text->Style.anchor = TextAnchor::Top;
  Text->Style.overflow = TextOverflow::Shrink;
  Text->Rect().SizeDelta.y = -Margins;
}

void InputField::OnDisabled() {
  Selectable::OnDisabled();
  Blur();
}

bool InputField::HasFocus() const { return Engine::Instance().Input().Focused().Get() == this; }

void InputField::Focus() {
  Input& input = Engine::Instance().Input();
  if (HasFocus() || !IsInteractable()) return;
  if (const auto other = input.Focused()) other->Blur();
  input.SetFocus(this);
  wasCancelled_ = false;
  caret_ = ToLetters(Written).size();
}

void InputField::Blur() {
  if (!HasFocus()) return;
  Engine::Instance().Input().SetFocus({});
  Submitted.Emit(Written);
}

void InputField::OnPointerClick(const PointerEvent& event) {
  Focus();
  if (!HasFocus() || !Text || Written.empty()) return;
  const auto at = ScreenToLocal(Text->Rect(), event.at);
  const Rect box = Text->Rect().Rect();
  if (at) caret_ = std::min(Text->Layout()->LetterAt(*at - Vec2{box.x, box.y}), ToLetters(Written).size());
}

// Writing

bool InputField::Accepts(char32_t letter) const {
  if (letter < ' ') return IsMultiline && letter == '\n';
  if (ContentKind == Kind::Number) return letter >= '0' && letter <= '9';
  return ContentKind != Kind::Email || letter != ' ';
}

void InputField::Type(std::string_view text) {
  std::u32string letters = ToLetters(Written);
  for (char32_t letter : ToLetters(text)) {
    if (!Accepts(letter) || (CharacterLimit > 0 && letters.size() >= std::size_t(CharacterLimit))) continue;
    letters.insert(caret_++, 1, letter);
  }
  Replace(std::move(letters));
}

void InputField::Press(Key key) {
  std::u32string letters = ToLetters(Written);
  switch (key) {
    case Key::Left: caret_ -= caret_ > 0; break;
    case Key::Right: caret_ += caret_ < letters.size(); break;
    case Key::Home: caret_ = 0; break;
    case Key::End: caret_ = letters.size(); break;
    case Key::Backspace:
      if (caret_ == 0) break;
      letters.erase(--caret_, 1);
      Replace(std::move(letters));
      break;
    case Key::Delete:
      if (caret_ < letters.size()) Replace(letters.erase(caret_, 1));
      break;
    case Key::Enter: IsMultiline ? Type("\n") : Blur(); break;
    case Key::Tab: FocusAfter(*this); break;
    case Key::Escape: wasCancelled_ = true, Blur(); break;
    default: break;
  }
}

void InputField::Furnish() {
  furniture::Background(Owner(), "field");
  if (!Text) Text = &furniture::Label(Owner(), "Text", "strong");
  if (!Placeholder) Placeholder = &furniture::Label(Owner(), "Placeholder", "text");
  Placeholder->Color.a = 0.6f;
  for (const auto& line : {Text, Placeholder}) {
    line->Style.align = TextAlign::Left;
    line->Rect().SizeDelta = {-72, 0};
  }
  if (!Owner().GetInChildren<Caret>()) furniture::Area(Owner(), "Caret").Owner().Add<Caret>().Field = this;
}
