#pragma once
#include <gtest/gtest.h>
#include <poll.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <functional>
#include <string>

// Runs the action in a process of its own and kills it after a while. Returns what the action has written into the pipe; the time
// begins with the first byte.
inline std::string KillAmid(const std::function<void(int pipe)>& action, int microseconds) {
  int ends[2];
  EXPECT_EQ(pipe(ends), 0);
  usleep(2000);  // for other threads to let go of their locks, which the new process would wait for
  const pid_t child = fork();
  if (child == 0) {
    action(ends[1]);
    _exit(0);
  }
  close(ends[1]);
  constexpr int LongestStart = 20'000;
  if (pollfd first{ends[0], POLLIN, 0}; poll(&first, 1, LongestStart) == 0) {  // one didn't
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    close(ends[0]);
    return KillAmid(action, microseconds);
  }
  char started;
  std::string progress(std::size_t(read(ends[0], &started, 1)), started);
  usleep(useconds_t(microseconds));
  kill(child, SIGKILL);
  waitpid(child, nullptr, 0);
  char buffer[4096];
  for (ssize_t size; (size = read(ends[0], buffer, sizeof buffer)) > 0;) progress.append(buffer, std::size_t(size));
  close(ends[0]);
  return progress;
}
