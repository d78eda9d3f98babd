#include "data/PopupTag.h"
#include "ui/BaseViewModel.h"
#include "ui/PopupView.h"

void BaseViewModel::ShowIAPFailPopup() { PopupView::Tell(PopupTag::PopupPurchaseFailed); }
