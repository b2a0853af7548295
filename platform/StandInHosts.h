#pragma once

#include "platform/Datagrams.h"
#include "platform/Http.h"

// The publisher's hosts as they are on a desktop without accounts: they take whatever is sent, write uploads into
// "uploads.jsonl", and answer questions like a quiet day at home; unless OutsideWorld says otherwise.
std::optional<HttpResponse> AnswerForHosts(const HttpRequest& request);
// Each of them tells the time as the device has it.
DatagramAnswer AnswerForHosts(const DatagramQuestion& question);
