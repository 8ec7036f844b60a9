// Scenes in which figures speak: in the tutorial, in the campaign, and when a servant or a wife comes to the house.
#pragma once
#include <deque>
#include <optional>
#include "sornmvc/package.h"

namespace row {
struct Story;
}

namespace game::story {

inline constexpr View<> storyView{"game.story.StoryView"};          // plays what is queued, and goes
inline constexpr Command<> check{"game.story.StoryCommand.check"};  // plays the stories of those who have been gained

/// Plays a group of scenes after those that wait already. The callback may be empty; it runs when this group is over
/// or skipped, also if there is no such group.
inline constexpr Command<Id, std::function<void()>> playStory{"game.story.StoryCommand.playStory"};

struct Story {
    std::vector<const row::Story*> scenes;
    std::function<void()> done;
};

class StoryProxy : public Proxy {
public:
    void addStory(Id group, std::function<void()> done = {});
    std::optional<Story> getStory();  // takes the oldest out
    bool hasStory() const { return !queue_.empty(); }

private:
    std::deque<Story> queue_;
};

void init(Package& package);

}  // namespace game::story
