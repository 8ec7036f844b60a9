/*
 * Gathers scenes into a queue of stories and opens the view that plays them. Gained servants and
 * wives are queued together and shown once, while playStory queues a single group with its
 * callback. The view takes the stories out itself, oldest first.
 */
#include "game/story/story.h"
#include "conf/conf.h"
#include "conf/hero.h"
#include "conf/reward_kinds.h"
#include "conf/story.h"
#include "conf/wife.h"
#include "game/popups/popups.h"
#include "game/story/story_view.h"

namespace game::story {

void StoryProxy::addStory(Id group, std::function<void()> done) {
    Story story{{}, std::move(done)};
    // The range includes its end: storyId 101 with long_ 3 gives 101 to 104, four scenes. Ids
    // without a row are skipped.
    if (const auto* row = conf().storyGroup.find(group))
        for (Id id = row->storyId; id <= row->storyId + row->long_; ++id)
            if (const auto* scene = conf().story.find(id)) story.scenes.push_back(scene);
    // A story without scenes is kept if it has a callback, which then runs in its turn.
    if (!story.scenes.empty() || story.done) queue_.push_back(std::move(story));
}

std::optional<Story> StoryProxy::getStory() {
    if (queue_.empty()) return std::nullopt;
    Story first = std::move(queue_.front());
    queue_.pop_front();
    return first;
}

template <class Row> static Id groupOf(const Row* person) { return person ? person->storyId : 0; }

static void playGains() {
    auto& stories = proxy<StoryProxy>();
    // The list is emptied as it is read, so that a second check does not play the same stories
    // again.
    for (const auto& gain : std::exchange(proxy<popups::AwardProxy>().newHeroWife, {}))
        stories.addStory(gain.kind == reward::servant ? groupOf(conf().hero.find(gain.id))
                                                      : groupOf(conf().wife.find(gain.id)));
    if (stories.hasStory()) storyView.show();
}

void init(Package& package) {
    package.view<StoryView>(storyView);
    package.command(check, playGains);
    package.command(playStory, [](Id group, const std::function<void()>& done) {
        proxy<StoryProxy>().addStory(group, done);
        storyView.show();
    });
}

}  // namespace game::story
