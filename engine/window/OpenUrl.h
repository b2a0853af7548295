#pragma once

#include <string>

// Shows a page, a store entry or a new mail in the player's own browser or mail program. Addresses come from outside,
// so only http, https, market and mailto are followed; anything else is refused and said in the log. A simulated run
// only says in the log what it would have opened.
void OpenUrl(const std::string& address);

// Begins a mail for the player to finish and send.
void OpenMail(const std::string& recipient, const std::string& subject, const std::string& body);
