#include "platform/Desktop.h"

#include <gio/gio.h>
#include <libsecret/secret.h>

#include <memory>
#include <stdexcept>

namespace {

struct Release {
  void operator()(GVariant* value) const { g_variant_unref(value); }
  void operator()(GDBusConnection* bus) const { g_object_unref(bus); }
  void operator()(GError* error) const { g_error_free(error); }
  void operator()(GAppInfo* program) const { g_object_unref(program); }
};
template <class T> using Owned = std::unique_ptr<T, Release>;

void ThrowIf(GError* error) {
  if (error) throw std::runtime_error(Owned<GError>(error)->message);
}

constexpr const char* Interface = "org.freedesktop.Notifications";
constexpr int LongestAnswer = 2000;  // milliseconds

// Takes over the arguments.
Owned<GVariant> Call(const char* method, GVariant* arguments) {
  const Owned<GVariant> kept(g_variant_ref_sink(arguments));
  GError* error = nullptr;
  const Owned<GDBusConnection> bus(g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, &error));
  GVariant* answer = nullptr;
  if (bus)
    answer = g_dbus_connection_call_sync(bus.get(), Interface, "/org/freedesktop/Notifications", Interface, method, kept.get(),
                                         nullptr, G_DBUS_CALL_FLAGS_NONE, LongestAnswer, nullptr, &error);
  if (answer) return Owned<GVariant>(answer);
  throw std::runtime_error(Owned<GError>(error)->message);
}

const SecretSchema* Schema() {
  static const SecretSchema schema{
      "atelier.player", SECRET_SCHEMA_NONE, {{"use", SECRET_SCHEMA_ATTRIBUTE_STRING}}, 0, {}, {}, {}, {}, {}, {}, {}};
  return &schema;
}

std::optional<std::string> ReadSecret() {
  GError* error = nullptr;
  const std::unique_ptr<char, decltype(&secret_password_free)> found(
      secret_password_lookup_sync(Schema(), nullptr, &error, "use", "sign-in", nullptr), secret_password_free);
  ThrowIf(error);
  return found ? std::optional<std::string>(found.get()) : std::nullopt;
}

void WriteSecret(const std::optional<std::string>& secret) {
  GError* error = nullptr;
  if (secret)
    secret_password_store_sync(Schema(), SECRET_COLLECTION_DEFAULT, "Atelier", secret->c_str(), nullptr, &error, "use", "sign-in", nullptr);
  else
    secret_password_clear_sync(Schema(), nullptr, &error, "use", "sign-in", nullptr);
  ThrowIf(error);
}

}  // namespace

Secrets::Place KeepOnDesktop() { return {ReadSecret, WriteSecret}; }

TimedNotifications::Dismiss ShowOnDesktop(const TimedNotifications::Notice& notice) {
  constexpr int untilDismissed = 0;
  const auto answer = Call("Notify", g_variant_new("(susssasa{sv}i)", "", 0u, "", notice.title.c_str(), notice.body.c_str(),
                                                   nullptr, nullptr, untilDismissed));
  guint32 id = 0;
  g_variant_get(answer.get(), "(u)", &id);
  return [id] { Call("CloseNotification", g_variant_new("(u)", id)); };
}

bool HasMailProgram() { return bool(Owned<GAppInfo>(g_app_info_get_default_for_uri_scheme("mailto"))); }
