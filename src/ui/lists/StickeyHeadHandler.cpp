#include "ui/lists/StickeyHeadHandler.h"

namespace {

constexpr float StickyHideThreshold = 0.5f, StickyShowThreshold = 2;

}  // namespace

StickeyHeadPlace FindStickeyHead(const LoopListView& listView, const TreeListDataHandler& tree, float headHeight, bool isShown) {
  if (listView.ShownCount() == 0) return {};
  float edge = listView.CornerOf(*listView.ShownAt(0), Corner::LeftTop).y;  // above the window's top edge
  if (edge <= StickyHideThreshold || (edge < StickyShowThreshold && !isShown)) return {};
  int at = 0;
  while (at < listView.ShownCount() && (edge -= listView.ShownAt(at)->ItemSizeWithPadding()) > 0) ++at;
  if (at == listView.ShownCount()) return {};
  const int section = listView.ShownAt(at)->mUserIntData1;
  const TreeListDataHandler::TreeItem* item = tree.GetTreeItem(section);
  if (!item || !item->mIsExpand || item->mChildCount == 0) return {};

  // How much room the section's rows still leave below the edge.
  float room = -edge, padding = listView.ShownAt(at)->mPadding;
  while (room - padding < headHeight) {
    const Ref<ListItem> next = listView.ShownAt(++at);
    if (!next || next->mUserIntData1 != section) return {section, headHeight - (room - padding)};
    room += next->ItemSizeWithPadding();
    padding = next->mPadding;
  }
  return {section, 0};
}
