// The standard library's strings and lists, optimised: every other source has its own plain copy of them. This object
// is linked first, so these stand for all. The sanitizers watch them just as well.
#include <string>
#include <vector>
#include "wire/json.h"

template class std::basic_string<char>;
template class std::basic_string_view<char>;
template class std::vector<std::string>;
template class std::vector<Json>;
