#pragma once

#include "platform/Http.h"

// The publisher's hosts as they are on a desktop without accounts: they take whatever is sent, and answer questions
// like a quiet day at home.
HttpResponse AnswerForHosts(const HttpRequest& request);
