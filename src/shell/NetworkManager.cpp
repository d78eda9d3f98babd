#include "shell/NetworkManager.h"

#include "shell/BuildManager.h"

void NetworkManager::AskFromTime(std::function<void(NetworkStatus, DateTime)> callBack) {
  const auto answered = [callBack = std::move(callBack)](const std::shared_ptr<HttpRequest>& request) {
    const std::string* header = request->Reply().Header("date");
    const auto date = header && request->State() == HttpState::Finished ? DateTime::Parse(*header) : std::nullopt;
    callBack(date ? NetworkStatus::SUCCESS : NetworkStatus::FAIL, date.value_or(DateTime::Min()));
  };
  client_.Make(HttpMethod::Get, BuildManager::Info().Endpoints.TIME_URL, answered)->Send();
}
