#pragma once
#include <string>
#include <vector>

#include "messages/ContestEntityInfo.h"

// What game and server say to each other about contests. Several ids travel as "[12,15]". Contests themselves are
// data/stored/Contest.h, what they ask of a look data/stored/ContestRequirement.h, and entries ContestEntityInfo.

enum class ContestStatus { NONE, SUBMIT, FIRST_ROUND, FINAL_ROUND, FINISHED };

// Answered with an object that has the contests under the name of the list.
struct ActiveContestsRequest {
  static constexpr std::string_view Action = "actionGetActiveContest", List = "active_list";
  struct Fields : FieldList<> {};
};
struct UpcomingContestsRequest {
  static constexpr std::string_view Action = "actionGetUpcomingContest", List = "upcoming_list";
  struct Fields : FieldList<> {};
};
struct VotingContestsRequest {
  static constexpr std::string_view Action = "actionGetVotingList", List = "voting_list";
  struct Fields : FieldList<> {};
};
struct SubmittedContestsRequest {
  static constexpr std::string_view Action = "actionGetSubmittedContests", List = "submitted_list";
  std::string contest_id;  // ids
  struct Fields : FieldList<&SubmittedContestsRequest::contest_id> {};
};
struct FinishedContestsRequest {  // the newest first
  static constexpr std::string_view Action = "actionGetFinishedContestList", List = "finished_list";
  int index = 0, count = 0;
  struct Fields : FieldList<&FinishedContestsRequest::index, &FinishedContestsRequest::count> {};
};

// Answered with a bare list of contests.
struct ContestsByStatusRequest {
  static constexpr std::string_view Action = "actionGetContestListByStatus";
  std::string contest_id;  // ids
  int status_code = 0;     // a ContestStatus
  struct Fields : FieldList<&ContestsByStatusRequest::contest_id, &ContestsByStatusRequest::status_code> {};
};

struct ContestRequest {  // answered with the contest, or null
  static constexpr std::string_view Action = "actionGetContest";
  int contest_id = 0;
  struct Fields : FieldList<&ContestRequest::contest_id> {};
};
struct ContestRequirementsRequest {  // answered with a bare list
  static constexpr std::string_view Action = "actionGetContestRequirements";
  int contest_id = 0;
  struct Fields : FieldList<&ContestRequirementsRequest::contest_id> {};
};
struct ContestRecordRequest {  // answered with the player's entry, or null
  static constexpr std::string_view Action = "actionGetRecord";
  int contest_id = 0;
  std::string device_unique_id;
  struct Fields : FieldList<&ContestRecordRequest::contest_id, &ContestRecordRequest::device_unique_id> {};
};

struct TopTenRequest {  // answered with entries, the best first
  static constexpr std::string_view Action = "actionGetTopTen", List = "top_ten";
  int contest_id = 0, record_id = 0;
  bool is_cheat = false;
  struct Fields : FieldList<&TopTenRequest::contest_id, &TopTenRequest::record_id, &TopTenRequest::is_cheat> {};
};

// A look that is offered for voting.
struct VoteRecord {
  int recordId = 0;
  std::string image_path;
  ContestEntityEquipmentMeta equipment_meta;
  std::string rank, userName, userDeviceId;
  struct Fields : FieldList<&VoteRecord::recordId, JsonName<"submittedImagePath">(&VoteRecord::image_path),
                            JsonName<"meta">(&VoteRecord::equipment_meta), &VoteRecord::rank, &VoteRecord::userName,
                            &VoteRecord::userDeviceId> {};
};
struct VoteOptionsRequest {
  static constexpr std::string_view Action = "actionGetVoteOptions";
  int contest_id = 0;
  struct Fields : FieldList<&VoteOptionsRequest::contest_id> {};
};
struct VoteOptionsReply {
  std::optional<VoteRecord> vote1, vote2;
  bool final_round_started = false;
  struct Fields : FieldList<&VoteOptionsReply::vote1, &VoteOptionsReply::vote2, &VoteOptionsReply::final_round_started> {};
};

struct VoteRequest {
  static constexpr std::string_view Action = "actionVote";
  int contest_id = 0;
  std::string device_unqiue_id;  // spelled as the server reads it
  int winner = 0, loser = 0;     // their recordIds
  bool is_cheat = false;
  struct Fields : FieldList<&VoteRequest::contest_id, &VoteRequest::device_unqiue_id, &VoteRequest::winner, &VoteRequest::loser,
                            &VoteRequest::is_cheat> {};
};
struct VoteReply {
  struct Look {
    std::string record_id, ratio, rank;  // numbers; a ratio of 0 is the best, 100 the worst
    struct Fields : FieldList<&Look::record_id, &Look::ratio, &Look::rank> {};
  };
  Look winner, loser;  // as the player has voted
  struct Fields : FieldList<&VoteReply::winner, &VoteReply::loser> {};
};

struct SubmitContestRequest {
  static constexpr std::string_view Action = "actionSubmitContest";
  static constexpr bool IsPosted = true;
  int contest_id = 0;
  std::string device_id, user_name;
  int record_id = 0;       // 0 for the first look
  std::string meta;        // a ContestEntityEquipmentMeta as JSON
  std::string image_data;  // a JPEG, as Base64 of Base64
  std::string taken;       // when it was photographed: however long a look is on its way, it never takes the place of a later one
  struct Fields : FieldList<&SubmitContestRequest::contest_id, &SubmitContestRequest::device_id, &SubmitContestRequest::user_name,
                            &SubmitContestRequest::record_id, &SubmitContestRequest::meta, &SubmitContestRequest::image_data,
                            &SubmitContestRequest::taken> {};
};
struct SubmittedLook {
  int contest_id = 0;
  bool rewarded = false;
  int server_record_id = 0;
  std::string submitted_path;
  int submitted_count = 0;
  ContestEntityEquipmentMeta meta;
  struct Fields : FieldList<&SubmittedLook::contest_id, &SubmittedLook::rewarded, &SubmittedLook::server_record_id,
                            &SubmittedLook::submitted_path, &SubmittedLook::submitted_count, &SubmittedLook::meta> {};
};
struct SubmitContestReply {
  std::string success = "0";  // "1" when the look was taken
  SubmittedLook data;
  struct Fields : FieldList<&SubmitContestReply::success, &SubmitContestReply::data> {};
};
