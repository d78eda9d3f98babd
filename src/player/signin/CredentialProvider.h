#pragma once

// How a player proves who he is. The number is kept in the preferences.
enum class CredentialProvider { Anonymous, EmailPassword, Google, Facebook, Apple };
