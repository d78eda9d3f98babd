#pragma once
#include "data/sqlite/SQLiteConnection.h"
#include "server/CloudTree.h"

// What the server remembers, in one SQLite file. Other servers of the same player may be writing into it.

// A sign-in that holds. Only the token's digest is stored.
class KnownToken : public SQLite::Row<KnownToken> {
 public:
  static constexpr std::string_view TableName = "account_tokens";
  std::string digest, account;
  struct Fields : FieldList<&KnownToken::digest, &KnownToken::account> {};
};

// Whose a player is, wherever else he signs in: the account's that first spoke for him, or has given him a new password since.
class PlayerOwner : public SQLite::Row<PlayerOwner> {
 public:
  static constexpr std::string_view TableName = "owners";
  std::string id, account;
  struct Fields : FieldList<&PlayerOwner::id, &PlayerOwner::account> {};
};

class PlayerName : public SQLite::Row<PlayerName> {
 public:
  static constexpr std::string_view TableName = "players";
  std::string id, name;
  struct Fields : FieldList<&PlayerName::id, &PlayerName::name> {};

  static constexpr std::size_t Longest = 100;  // in bytes: 20 letters of any language
};

// How a player gets back into his account from any machine.
class EmailLogin : public SQLite::Row<EmailLogin> {
 public:
  static constexpr std::string_view TableName = "email_logins";
  std::string email, password_hash, user_id;
  struct Fields : FieldList<&EmailLogin::email, &EmailLogin::password_hash, &EmailLogin::user_id> {};
};

// The letter that is on its way to somebody who has forgotten the password.
class PasswordCode : public SQLite::Row<PasswordCode> {
 public:
  static constexpr std::string_view TableName = "password_codes";
  std::string email, code_hash;
  DateTime ends;
  int tries = 0;
  struct Fields : FieldList<&PasswordCode::email, &PasswordCode::code_hash, &PasswordCode::ends, &PasswordCode::tries> {};
};

// Who plays on a machine, which is known by the account that its game signs in with.
class SignedInPlayer : public SQLite::Row<SignedInPlayer> {
 public:
  static constexpr std::string_view TableName = "signed_in_players";
  std::string machine, user_id;
  struct Fields : FieldList<&SignedInPlayer::machine, &SignedInPlayer::user_id> {};
};

// How many updates of a player's record have come from a run of the game.
class CloudSender : public SQLite::Row<CloudSender> {
 public:
  static constexpr std::string_view TableName = "cloud_senders";
  std::string sender;  // the player and the run: others may know the run's name, too
  int number = 0;      // of the last one
  struct Fields : FieldList<&CloudSender::sender, &CloudSender::number> {};
};

// The last update of a player's record: its sender and number.
class CloudLast : public SQLite::Row<CloudLast> {
 public:
  static constexpr std::string_view TableName = "cloud_last";
  std::string player, name;
  struct Fields : FieldList<&CloudLast::player, &CloudLast::name> {};
};

// What a device has answered to a question.
class PollAnswer : public SQLite::Row<PollAnswer> {
 public:
  static constexpr std::string_view TableName = "poll_answers";
  std::string question;  // the device and the poll's token
  std::string response;
  struct Fields : FieldList<&PollAnswer::question, &PollAnswer::response> {};
};

// What came with a letter to the support, and from whose account.
class SupportFile : public SQLite::Row<SupportFile> {
 public:
  static constexpr std::string_view TableName = "support_files";
  std::string name, account;
  struct Fields : FieldList<&SupportFile::name, &SupportFile::account> {};
};

// When contests were first asked for. Which one runs when follows from it for ever.
class ContestsBegan : public SQLite::Row<ContestsBegan> {
 public:
  static constexpr std::string_view TableName = "contests_began";
  DateTime began;
  struct Fields : FieldList<&ContestsBegan::began> {};
};

// A look with which a player has entered a contest. He has one in each.
class ContestEntry : public SQLite::Row<ContestEntry> {
 public:
  static constexpr std::string_view TableName = "contest_entries";
  int record_id = 0, contest_id = 0;
  std::string player_id, player_name;
  std::string outfit;  // a ContestEntityEquipmentMeta as JSON
  int looks = 0;       // that he has sent, one in place of the other
  DateTime entered;
  struct Fields : FieldList<&ContestEntry::record_id, &ContestEntry::contest_id, &ContestEntry::player_id, &ContestEntry::player_name,
                            &ContestEntry::outfit, &ContestEntry::looks, &ContestEntry::entered> {};
  struct Indexed : FieldList<&ContestEntry::contest_id> {};

  std::string PhotoName() const { return std::to_string(record_id) + ".jpg"; }
};

// When the look of an entry was photographed.
class LookTaken : public SQLite::Row<LookTaken> {
 public:
  static constexpr std::string_view TableName = "looks_taken";
  int record_id = 0;
  std::string taken;
  struct Fields : FieldList<&LookTaken::record_id, &LookTaken::taken> {};
};

// How a player's look does in its contest, so that looks can be ranked without all being judged again.
class ContestStanding : public SQLite::Row<ContestStanding> {
 public:
  static constexpr std::string_view TableName = "contest_standings";
  int record_id = 0, contest_id = 0, standing = 0;
  struct Fields : FieldList<&ContestStanding::record_id, &ContestStanding::contest_id, &ContestStanding::standing> {};
};

// Which of two looks a player prefers.
class ContestVote : public SQLite::Row<ContestVote> {
 public:
  static constexpr std::string_view TableName = "contest_votes";
  std::string question;  // the contest, who was asked, and both looks
  int contest_id = 0, winner = 0, loser = 0;
  struct Fields : FieldList<&ContestVote::question, &ContestVote::contest_id, &ContestVote::winner, &ContestVote::loser> {};
  struct Indexed : FieldList<&ContestVote::contest_id> {};
};

// Adds one that isn't there yet: false when it was.
bool AddEntry(SQLite::ISQLiteConnection& memory, int contest, const std::string& player);
std::shared_ptr<ContestEntry> FindEntry(SQLite::ISQLiteConnection& memory, int contest, const std::string& player);

// A look that a player has sent into a battle.
class BattleEntry : public SQLite::Row<BattleEntry> {
 public:
  static constexpr std::string_view TableName = "battle_looks";
  static constexpr bool AutoIncrement = true;
  int record_id = 0;
  int battle_id = 0;
  std::string player_id, player_name;
  int score = 0;
  std::string outfit;  // as JSON
  struct Fields : FieldList<&BattleEntry::record_id, &BattleEntry::battle_id, &BattleEntry::player_id, &BattleEntry::player_name,
                            &BattleEntry::score, &BattleEntry::outfit> {};
  struct Indexed : FieldList<&BattleEntry::battle_id> {};
};

// ForEachTable([&]<class Row>() { ... })
template <class Action>
void ForEachTable(Action action) {
  const auto all = [&]<class... Rows>() { (action.template operator()<Rows>(), ...); };
  all.template operator()<KnownToken, PlayerOwner, PlayerName, CloudLeaf, CloudSender, CloudLast, EmailLogin, PasswordCode, SignedInPlayer,
                          PollAnswer, SupportFile, BattleEntry, ContestsBegan, ContestEntry, ContestStanding, LookTaken, ContestVote>();
}
void CreateTables(SQLite::ISQLiteConnection& memory);  // those that are missing
