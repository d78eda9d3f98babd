#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"

// What players are asked, and what they say. Requests are posted as web forms (messages/Form.h).

struct PollSessionRequest {
  static constexpr std::string_view Action = "registerSession.json";
  std::string appId, deviceId, deviceModel, osVersion;
  struct Fields : FieldList<&PollSessionRequest::appId, &PollSessionRequest::deviceId, &PollSessionRequest::deviceModel,
                            &PollSessionRequest::osVersion> {};
};
struct PollSession {
  std::string sessionId, userId;
  struct Fields : FieldList<&PollSession::sessionId, &PollSession::userId> {};
};
struct PollSessionReply {
  std::string status = "0";  // all is well
  PollSession app;
  struct Fields : FieldList<&PollSessionReply::status, &PollSessionReply::app> {};
};

struct OpenPollsRequest : PollSessionRequest {
  static constexpr std::string_view Action = "smartget.json";
  std::string platform, appVersion, sessionId, userType, tags;
  int sessionCount = 0, timeSinceInstall = 0, level = 0;
  struct Fields : JoinedFields<PollSessionRequest::Fields,
                               FieldList<&OpenPollsRequest::platform, &OpenPollsRequest::appVersion, &OpenPollsRequest::sessionId,
                                         &OpenPollsRequest::sessionCount, &OpenPollsRequest::timeSinceInstall, &OpenPollsRequest::userType,
                                         &OpenPollsRequest::level, &OpenPollsRequest::tags>> {};
};
template <class Poll>  // an InBoxPoll to the game, JSON to the server
struct OpenPoll {
  Poll PollRequest;
  struct Fields : FieldList<&OpenPoll::PollRequest> {};
};
template <class Poll>
struct OpenPollsReply {
  std::string status = "0";
  std::vector<OpenPoll<Poll>> polls;
  struct Fields : FieldList<&OpenPollsReply::status, &OpenPollsReply::polls> {};
};

// Posted to "response/" + the poll's token + ".json".
struct PollResponseRequest {
  static constexpr std::string_view Action = "response/";
  std::string deviceId, sessionId, response;
  struct Fields : FieldList<&PollResponseRequest::deviceId, &PollResponseRequest::sessionId, &PollResponseRequest::response> {};
};
struct PollResponseReply {
  std::string status = "0", response;
  struct Fields : FieldList<&PollResponseReply::status, &PollResponseReply::response> {};
};
