#include "support/GalleryView.h"

#include "engine/ui/Template.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<GalleryElementView> registeredElement;
static const Registered<GalleryListAdapter> registeredList;
static const Registered<GalleryView> registered;

void GalleryElementView::ShowItem() {
  Title->SetText(ViewModel().Name);
  OnTap<&GalleryElementView::ShowBtn>([this] { ViewModel().OnChosen(); });
}

void GalleryViewModel::OnViewShowing() {
  for (const std::string& type : Templates::All()) {
    if (type.ends_with("Manager") || type.starts_with("Gallery")) continue;
    for (const std::string& name : SamplesOf(type))
      pieces_.push_back(std::make_shared<GalleryElementViewModel>(name, [this, name] { SetShown(name); }));
  }
}

void GalleryViewModel::SetShown(std::string name) {
  shown_ = std::move(name);
  OnPropertyChanged<&GalleryViewModel::Shown>();
}

void GalleryView::FinishInit() {
  Follow<&GalleryViewModel::Pieces>(List);
  Follow<&GalleryViewModel::Shown>([this](const std::string& name) { Show(name); });
  OnTap<&GalleryView::BackBtn>([this] { ViewModel().SetShown(""); });
}

void CloseScreens(const std::function<bool(const BaseView& view)>& isOne) {
  for (int closed = 0; closed < 50; ++closed) {
    const auto open = UIViewController::Instance().GetViewList<BaseView>();
    const auto next = std::ranges::find_if(open, [&](const Ref<BaseView>& view) { return isOne(*view); });
    if (next == open.end() || !UIViewController::Instance().CloseView((*next)->ViewModelBase(), true)) return;
  }
}

// A screen tidies up what it has put on the stage when it is closed.
void GalleryView::RemovePiece() {
  if (const auto view = piece_ ? piece_->Get<BaseView>() : nullptr; view && view->ViewModelBase()) view->ViewModelBase()->Close();
  if (piece_) piece_->Destroy();
}

void GalleryView::Show(const std::string& name) {
  RemovePiece();
  CloseScreens([this](const BaseView& view) { return &view != this; });
  const Object* pattern = name.empty() ? nullptr : Templates::Find(TypeOfSample(name));
  Front->SetActive(!pattern);
  BackBtn->Owner().SetActive(pattern != nullptr);
  if (!pattern) return;
  Object& piece = pattern->CopyTo(*Stage);
  piece.SetActive(true);
  piece_ = &piece;
  ShowSample(name, piece);
}
