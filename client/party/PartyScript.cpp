#include "client/party/PartyScript.h"
