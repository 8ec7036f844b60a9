// What ranks, servers and people are called, whatever number the server sends for them.
#pragma once
#include "conf/conf.h"

const row::Officer& officeOf(Id level);  // an official rank; beyond the ends of the table the nearest one
std::string serverName(Id number);       // 2区

std::string meritText(std::int64_t merit,
                      Id level);  // of what the next rank asks: 120/240, or 可升迁 where it asks nothing

// Of anybody's; empty if the tables lack them.
std::string servantName(Id servant);
std::string wifeName(Id wife);
