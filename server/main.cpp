#include <csignal>
#include <cstdio>
#include <memory>
#include <stdexcept>
#include <string>
#include <system_error>

#include "base/Parse.h"
#include "server/Account.h"
#include "server/GameServer.h"
#include "server/KeptTables.h"

namespace {

constexpr const char* Usage = "atelier-server --folder FOLDER [--content FOLDER] [--cloud FOLDER] [--port NUMBER] "
                              "[--contest-minutes NUMBER] [--rank NUMBER]";

ServerSettings ReadArguments(int count, char** arguments) {
  ServerSettings settings;
  for (int i = 1; i < count; i += 2) {
    const std::string option = arguments[i], value = i + 1 < count ? arguments[i + 1] : "";
    if (option == "--folder") settings.Folder = value;
    else if (option == "--content") settings.Content = value;
    else if (option == "--cloud") settings.Cloud = value;
    else if (option == "--port" && ParseInt(value)) settings.Port = *ParseInt(value);
    else if (option == "--contest-minutes" && ParseInt(value)) settings.ContestMinutes = ParseInt(value);
    else if (option == "--rank" && ParseInt(value)) settings.Rank = *ParseInt(value);
    else throw std::runtime_error(Usage);
  }
  if (settings.Folder.empty()) throw std::runtime_error(Usage);
  return settings;
}

// Port 0 for an address that has none.
int PortOf(const std::string& url) {
  const std::size_t colon = url.rfind(':');
  return colon == std::string::npos ? 0 : ParseInt(url.substr(colon + 1, url.find('/', colon) - colon - 1)).value_or(0);
}

// At the address of the last time, while nobody else has it: games keep what they have downloaded in a folder of that name.
std::unique_ptr<GameServer> Open(ServerSettings settings, const std::string& lastUrl) {
  ServerSettings known = settings;
  if (known.Port == 0) known.Port = PortOf(lastUrl);
  try {
    return std::make_unique<GameServer>(std::move(known));
  } catch (const std::system_error&) {
    return std::make_unique<GameServer>(std::move(settings));
  }
}

// Serves until the program is told to end. Signals must be blocked before any thread starts.
void Serve(ServerSettings settings, const sigset_t& ends) {
  const auto file = settings.Folder / "server.json", database = settings.Database();
  Account account = ReadAccount(file);
  settings.UserName = account.username;
  settings.Password = account.password;
  auto server = Open(std::move(settings), account.url);
  if (const std::string url = server->Url(); account.url != url) account.url = url, WriteAccount(file, account);  // needs room on the disk
  std::printf("%s\n", account.url.c_str());
  std::fflush(stdout);
  int signal = 0;
  sigwait(&ends, &signal);
  server.reset();
  KeepSound(database);  // with a copy that has this evening, too
}

}  // namespace

int main(int count, char** arguments) {
  sigset_t ends;
  sigemptyset(&ends);
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&ends, signal);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);
  try {
    Serve(ReadArguments(count, arguments), ends);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
