#pragma once
#include <deque>
#include <mutex>

#include "contest/ContestService.h"
#include "data/db/Contest.h"
#include "data/db/ContestGoal.h"
#include "engine/data/Picture.h"
#include "engine/loop/Engine.h"
#include "server/Listener.h"
#include "shell/BuildManager.h"
#include "shell/MainScene.h"
#include "tests/RunUntil.h"
#include "tests/data/CatalogueFixture.h"
#include "ui/UIViewController.h"

// The game's main scene, contest 7, and a server that answers as the test says.
class ContestWorld : public CatalogueFixture {
 protected:
  ContestWorld() {
    BuildInfo build;
    build.Endpoints.ACP_CONTEST_SERVER_PATH = url;
    BuildManager::SetInfo(build);
    UIViewController::Clear();
    BuildMainScene();
    service->Connection->CreateTable<Tovani::KIV::DB::ContestGoal>();
    Service<ContestService>() = std::make_shared<ContestService>();
    contest->ContestId = 7;
    contest->Title = "Forty umbrellas";
    contest->ContestType = "Fashion";
    contest->ShowDescription = contest->VoteDescription = "Who?";
    contest->ParticipantPrizeScore = "50%";
  }
  ~ContestWorld() override {
    UIViewController::Clear();
    BuildManager::SetInfo({});
  }

  // Before all that it was to say, one after the other. The last answer stays.
  void Say(const std::string& action, const std::vector<std::string>& texts) {
    std::lock_guard lock(mutex_);
    answers_[action].insert(answers_[action].begin(), texts.begin(), texts.end());
  }
  int Asked(const std::string& action) {
    std::lock_guard lock(mutex_);
    return asked_[action];
  }

  static UIViewController& screens() { return UIViewController::Instance(); }
  bool RunUntil(const std::function<bool()>& isSo) { return ::RunUntil(engine, isSo, 0.05f); }
  template <class View> Ref<View> WaitFor() {
    RunUntil([] { return bool(screens().GetView<View>()); });
    return screens().GetView<View>();
  }

 private:
  Answer Reply(const Call& call) {
    if (call.Path.starts_with("/photo")) return {.Body = photo_};
    std::lock_guard lock(mutex_);
    const std::string action = call.Path.substr(1);
    ++asked_[action];
    auto& answers = answers_[action];
    const std::string text = answers.empty() ? "" : answers.front();
    if (answers.size() > 1) answers.pop_front();
    return {.Body = text};
  }

  std::mutex mutex_;
  std::map<std::string, std::deque<std::string>> answers_;
  std::map<std::string, int> asked_;
  const Bytes png_ = EncodePng(Picture(4, 8));
  const std::string photo_{png_.begin(), png_.end()};
  Listener server_{0, [this](const Call& call) { return Reply(call); }};

 protected:
  const std::string url = Format("http://127.0.0.1:{0}/", server_.Port());
  Engine engine;
  std::shared_ptr<Tovani::KIV::DB::Contest> contest = std::make_shared<Tovani::KIV::DB::Contest>();
};
