// What ranks, servers and people are called, whatever number the server sends for them.
#pragma once
#include "conf/conf.h"

const row::Officer& officeOf(Id level);  // an official rank; beyond the ends of the table the nearest one
std::string serverName(Id number);       // 2区

// Of anybody's; empty if the tables lack them.
std::string servantName(Id servant);
std::string wifeName(Id wife);
