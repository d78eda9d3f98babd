#include "player/signin/SignInTrouble.h"

#include <algorithm>

#include "data/GlobalNamingText.h"

namespace {

struct Words {  // the build looks for each of these tags in the table of texts
  const char *tag, *english;
};
struct Trouble {
  const char* said;
  Words words;
};
constexpr Trouble Known[] = {
    {"badly formatted", Words("AddressInvalid", "This is no e-mail address. Please look at it again.")},
    {"6 characters", Words("PasswordTooShort", "Your password should have at least 6 characters!")},
    {"6 to 256 characters", Words("PasswordTooShort", "Your password should have at least 6 characters!")},
    {"no account with this", Words("NoSuchAccount", "There is no account with this address. Please look at it again.")},
    {"password is invalid", Words("WrongPassword", "This is not the password. Please type it again.")},
    {"code isn't valid", Words("WrongCode", "This code isn't valid, or no longer. Please ask for a new letter.")},
    {"many wrong passwords", Words("TooManyTries", "Too many wrong passwords. Please wait half a minute.")},
    {"server can't be reached", Words("ServerAway", "The server can't be reached. Please try again in a while.")},
    {"server answers with status", Words("ServerAway", "The server can't be reached. Please try again in a while.")},
    {"answer can't be read", Words("ServerAway", "The server can't be reached. Please try again in a while.")},
};

const Trouble* Find(const std::string& message) {
  const auto found = std::ranges::find_if(Known, [&](const Trouble& one) { return message.find(one.said) != std::string::npos; });
  return found == std::end(Known) ? nullptr : found;
}

}  // namespace

std::string WordsForTrouble(const std::string& message) {
  const Trouble* trouble = Find(message);
  return trouble ? GlobalNamingText::InUse()->Read(trouble->words.tag, trouble->words.english) : message;
}

bool IsServerAway(const std::string& message) {
  const Trouble* trouble = Find(message);
  return trouble && trouble->words.tag == std::string_view("ServerAway");
}
