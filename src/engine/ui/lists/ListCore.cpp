/*
 * Keeps objects only for the rows in or near the window and lays them out along the content.
 * Sizes, first estimated and then true, add up to the start of each row and the length of the
 * content. Changes and jumps end in Update, which releases rows outside, asks for those that are
 * lacking, corrects their sizes and sets positions. Released objects wait in the pool they came
 * from until Take hands them out again.
 */
#include "engine/ui/lists/ListCore.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/scene/Object.h"

// The content hangs on its beginning, so that it can grow without moving.
void ListCore::Attach(ScrollView& scroll) {
  scroll_ = &scroll;
  const Axis axis = axis_ = scroll.MainAxis();
  RectTransform& content = *scroll.Content;
  Along(content.AnchorMin, axis) = Along(content.AnchorMax, axis) = Along(content.Pivot, axis) = axis == Axis::Vertical ? 1 : 0;
  Along(content.AnchoredPosition, axis) = 0;
}

// Rows come and go

void ListCore::Reset(int count, float estimate) {
  Clear();
  count_ = std::max(count, 0);
  estimate_ = estimate;
  isGuess_ = true;
  sizes_.Reset(count_ * Rounds(), estimate);
  // An endless list starts at its second round: 10 rows estimated at 100 make 30 places, and the
  // offset is 1000.
  ShowAllAt(IsEndless ? float(sizes_.StartOf(count_)) : 0);
}

// Rows at the end come or go; what is known of the others holds.
void ListCore::SetCount(int count, Keep keep) {
  count = std::max(count, 0);
  if (count_ == 0 || IsEndless) return Reset(count, estimate_);
  Change(keep, [&] {
    if (count >= count_) sizes_.Insert(count_, count - count_, estimate_);
    else sizes_.Remove(count, count_ - count);
  });
}

void ListCore::Insert(int index, int count, Keep keep) {
  if (count_ == 0 || IsEndless) return Reset(count_ + count, estimate_);
  const auto insert = [&] { sizes_.Insert(index, count, estimate_); };
  // An insertion below the last shown row leaves the keys of shown_ true, so its objects can stay.
  // One further up shifts them, and Keep::End moves the offset; both go through Change.
  if (keep == Keep::End || shown_.empty() || index <= shown_.rbegin()->first) return Change(keep, insert);
  insert();
  count_ = sizes_.Count();
  Update();
}

void ListCore::Remove(int index, int count, Keep keep) {
  if (IsEndless) return Reset(count_ - count, estimate_);
  Change(keep, [&] { sizes_.Remove(index, count); });
}

// Rows are released first, since the change renumbers their places. With Keep::End the distance to
// the end is kept: offset 500 in a content of 1000 becomes 700 when two rows of 100 are added.
void ListCore::Change(Keep keep, const std::function<void()>& change) {
  const float offset = Offset(), before = ContentSize();
  Clear();
  change();
  count_ = sizes_.Count();
  ShowAllAt(keep == Keep::End ? offset + ContentSize() - before : offset);
}

void ListCore::Refresh() {
  Clear();
  Update();
}

void ListCore::Refresh(int index) {
  std::erase_if(shown_, [&](const auto& entry) {
    if (entry.second.index != index) return false;
    Release(entry.second);
    return true;
  });
  Update();
}

// Released from the last to the first, so that each row gets back the object that it had.
void ListCore::Clear() {
  for (auto row = shown_.rbegin(); row != shown_.rend(); ++row) Release(row->second);
  shown_.clear();
}

void ListCore::MoveTo(float offset) {
  FitContent();
  const float last = std::max(0.f, ContentSize() - WindowSize());
  scroll_->SetOffset(With(scroll_->Offset(), ListAxis(), std::clamp(offset, 0.f, last)));
  Update();
}

// The rows that appear may be shorter than was thought, and leave the window beyond the end.
void ListCore::ShowAllAt(float offset) {
  MoveTo(offset);
  if (Offset() > ContentSize() - WindowSize()) MoveTo(Offset());
}

// What is in view

void ListCore::Update() {
  if (!scroll_ || !Ask || isUpdating_) return;
  isUpdating_ = true;
  if (IsEndless) Recenter();
  ReleaseOutside();
  Fill();
  FitContent();
  for (const auto& [place, row] : shown_) Place(place, row);
  PutIdleAway();
  isUpdating_ = false;
}

// The middle one of three rounds is in view, so there is always something before and after it.
void ListCore::Recenter() {
  const float round = float(sizes_.StartOf(count_));
  // With a round of 1000, offset 400 becomes 1400 and 1600 becomes 600. The keys of shown_ shift
  // by count_ as well, so the same objects stay without being asked for again.
  const int rounds = Offset() < round * 0.5f ? 1 : Offset() > round * 1.5f ? -1 : 0;
  if (rounds == 0 || round <= 0) return;
  Rebase(round * float(rounds));
  std::map<int, Row> moved;
  for (auto& [place, row] : shown_) moved.emplace(place + rounds * count_, std::move(row));
  shown_ = std::move(moved);
}

void ListCore::ReleaseOutside() {
  std::erase_if(shown_, [&](const auto& entry) {
    const auto& [place, row] = entry;
    // A row that only touches the edge is out: from 250 to 550, rows of 100 stay at places 2 to 5.
    // Recenter can leave places below zero, which go too.
    const bool isInView = place >= 0 && place < sizes_.Count() && sizes_.StartOf(place) < To() && sizes_.StartOf(place + 1) > From();
    if (!isInView) Release(row);
    return !isInView;
  });
}

void ListCore::Fill() {
  if (sizes_.Count() == 0) return;
  // A row that begins before the window grows to that side, and the first place in view may become another one.
  for (int first; !shown_.contains(first = sizes_.IndexAt(std::max(0., From())));) Show(first);
  // The limits are read anew on each pass, as Show changes sizes: in a window of 300, rows of 50
  // instead of 100 make it six rows, not three.
  for (int place = sizes_.IndexAt(std::max(0., From())); place < sizes_.Count() && sizes_.StartOf(place) < To(); ++place)
    if (!shown_.contains(place)) Show(place);
}

void ListCore::Show(int place) {
  const int index = place % count_;
  Item item;
  pool_.clear();
  Safely("a row of a list", [&] { item = Ask(index); });
  shown_[place] = {index, item, pool_, false};
  // The first real row replaces the estimate for the whole list: if 100 was assumed and 60 came,
  // all count as 60, and nothing is left to correct below.
  if (isGuess_ && item.object) {
    isGuess_ = false;
    if (std::exchange(estimate_, item.size) != item.size) sizes_.Reset(sizes_.Count(), item.size);
  }
  const float more = item.size - sizes_.SizeOf(place);
  const bool beginsBefore = sizes_.StartOf(place) < double(Offset() - PaddingStart);
  SetSize(index, item.size);
  // If a row at 400 turns out 130 long instead of 100 while the offset is 450, the offset becomes
  // 480, and what follows the row stays still in the window.
  if (beginsBefore && more != 0 && !IsEndless) Rebase(more);
}

void ListCore::SetSize(int index, float size) {
  for (int round = 0; round < Rounds(); ++round) sizes_.Set(index + round * count_, size);
}

void ListCore::Resize(int index, float size, Keep keep) {
  const float more = size - sizes_.SizeOf(index);
  if (more == 0) return;
  // Judged by the old sizes. Unlike in Show, the row must end before the window to move the
  // offset; one partly in view grows towards the end.
  const bool isBefore = sizes_.StartOf(index + 1) <= double(Offset() - PaddingStart);
  SetSize(index, size);
  FitContent();
  if (!IsEndless && (isBefore || keep == Keep::End)) Rebase(more);
  for (auto& [place, row] : shown_) if (row.index == index) row.item.size = size;
  Update();
}

void ListCore::FitContent() {
  RectTransform& content = *scroll_->Content;
  const float size = ContentSize();
  if (Along(content.Size(), ListAxis()) != size) content.SetSize(With(content.Size(), ListAxis(), size));
}

void ListCore::Place(int place, const Row& row) const {
  if (!row.item.object) return;
  RectTransform& rect = row.item.object->UiRect();
  const Axis axis = ListAxis();
  // The size is read before the anchors change and written back as SizeDelta, which is the whole
  // size once both anchors meet. Start 200, size 100 and pivot 0.5 give -250 in a vertical list,
  // as y points up, and 250 in a horizontal one.
  const float start = PaddingStart + float(sizes_.StartOf(place)), size = Along(rect.Size(), axis), pivot = Along(rect.Pivot, axis);
  Along(rect.AnchorMin, axis) = Along(rect.AnchorMax, axis) = axis == Axis::Vertical ? 1 : 0;
  Along(rect.SizeDelta, axis) = size;
  Along(rect.AnchoredPosition, axis) = axis == Axis::Vertical ? -start - size * (1 - pivot) : start + size * pivot;
}

// Objects

Object& ListCore::Take(std::string_view pool, const std::function<Object&()>& make) {
  // Show reads pool_ to learn where the row has to go back to.
  pool_ = pool;
  auto& idle = idle_[pool_];
  while (!idle.empty()) {
    const Ref<Object> used = idle.back();
    idle.pop_back();
    if (!used) continue;
    used->SetActive(true);
    return *used;
  }
  Object& made = make();
  made.SetActive(true);
  return made;
}

void ListCore::Release(const Row& row) {
  if (!row.item.object) return;
  if (row.isStale) row.item.object->Destroy();
  else idle_[row.pool].push_back(row.item.object);
}

// Late, so that an object which is used again at once is never switched off.
void ListCore::PutIdleAway() {
  for (const auto& [name, idle] : idle_)
    for (const auto& object : idle)
      if (object) object->SetActive(false);
}

void ListCore::ForgetTemplate(std::string_view pool) {
  if (const auto idle = idle_.find(pool); idle != idle_.end())
    for (const auto& object : std::exchange(idle->second, {}))
      if (object) object->Destroy();
  // Rows in view stay until they are released, and are then destroyed instead of being pooled.
  for (auto& [place, row] : shown_) row.isStale |= row.pool == pool;
}

// Questions

std::vector<const ListCore::Row*> ListCore::Shown() const {
  std::vector<const Row*> rows;
  for (const auto& [place, row] : shown_) if (row.item.object) rows.push_back(&row);
  return rows;
}

const ListCore::Row* ListCore::Find(int index) const {
  for (const auto& [place, row] : shown_) if (row.index == index && row.item.object) return &row;
  return nullptr;
}

float ListCore::OffsetFor(int index, float windowPart, float rowPart) const {
  const int place = IsEndless ? index + count_ : index;
  return PaddingStart + float(sizes_.StartOf(place)) + sizes_.SizeOf(place) * rowPart - WindowSize() * windowPart;
}

float ListCore::StartInWindow(const Row& row) const {
  // Found by address, so the row must come from Shown or Find; a copy gives 0.
  const auto found = std::find_if(shown_.begin(), shown_.end(), [&](const auto& entry) { return &entry.second == &row; });
  return found == shown_.end() ? 0 : PaddingStart + float(sizes_.StartOf(found->first)) - Offset();
}
