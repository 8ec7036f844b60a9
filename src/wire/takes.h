// What a part of a reply, "a" or "u", says of that which requests take. For the merge.
#pragma once

namespace simdjson::dom {
class element;
}  // namespace simdjson::dom

/// Complains of answers that nobody has taken: whoever has shown the last one would show it again, should this part say
/// nothing of it.
void missTakes(const simdjson::dom::element& part);

/// Does it tell of a state that a request takes? An answer is none.
bool tellsOf(const simdjson::dom::element& part, const void* state);
