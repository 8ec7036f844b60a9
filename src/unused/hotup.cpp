/*
 * Runs an updater and turns its news into progress, log lines and a closing callback.
 * FolderUpdater is such an updater: it copies the files that a manifest names out of another
 * folder. Its start does all the work before it returns and tells each step to the listener that
 * hotUp has built.
 */
#include "unused/hotup.h"
#include <algorithm>
#include <fstream>
#include <memory>
#include "unused/loading.h"

using Event = UpdateNews::Event;

void hotUp(Updater& updater, std::function<void()> noUpHd, std::function<void(bool)> upComHd) {
    mergeTexts({{"no local manifest", "本地代码列表文件不存在"},
                {"failed to download manifest", "远程清单文件下载失败"},
                {"failed to parse manifest", "远程清单文件解析失败"}});
    // A manifest that is missing or unreadable is logged as an error, but ends like an up-to-date
    // folder, in noUpHd.
    const auto giveUp = [noUpHd](const char* reason) {
        sornError(lang(reason));
        noUpHd();
    };
    // Everything is captured by value, as an updater may still tell news after hotUp has returned.
    // The count sits behind a shared_ptr, so copies of this listener add to the same one.
    updater.start([=, lost = std::make_shared<int>(0)](const UpdateNews& news) {
        switch (news.event) {
            case Event::noManifest:
                return giveUp("no local manifest");
            case Event::manifestLost:
                return giveUp("failed to download manifest");
            case Event::manifestWrong:
                return giveUp("failed to parse manifest");
            case Event::newVersion:
                return;
            case Event::upToDate:
                return noUpHd();
            case Event::progress:
            case Event::fileDone:
                if (news.asset != "@version" && news.asset != "@manifest")
                    loading(news.percent, news.asset, news.message);
                return;
            case Event::fileFailed:
            case Event::notUnpacked:
                ++*lost;
                return sornWarn("update: " + news.asset + " is left as it was: " + news.message);
            case Event::finished:
                return upComHd(*lost == 0);
            case Event::failed:
                return upComHd(false);
        }
    });
}

// ---- from a folder

static Texts linesOf(const std::filesystem::path& file) {
    std::ifstream text(file);
    Texts lines;
    for (std::string line; std::getline(text, line);) lines.push_back(line);
    return lines;
}

/// Nothing outside of the target may be written.
static bool staysInside(const std::filesystem::path& asset) {
    // Whole path components are compared: "../x" is refused, "a..b" passes. An empty line is
    // refused too.
    return !asset.empty() && asset.is_relative() && std::ranges::count(asset, "..") == 0;
}

void FolderUpdater::start(std::function<void(const UpdateNews&)> tell) {
    const Texts here = linesOf(manifest_);
    if (here.size() < 2) return tell({Event::noManifest});
    const std::filesystem::path source = here[0];
    if (!exists(source / "manifest")) return tell({Event::manifestLost});
    const Texts there = linesOf(source / "manifest");
    if (there.empty()) return tell({Event::manifestWrong});
    // Only equality counts, so an older version over there is copied as well.
    if (there[0] == here[1]) return tell({Event::upToDate});

    tell({Event::newVersion});
    bool isWhole = true;
    for (std::size_t i = 1; i < there.size(); ++i) {
        // Stays as it is for a refused entry, which then counts as failed; otherwise the calls
        // below overwrite it.
        std::error_code error = std::make_error_code(std::errc::permission_denied);
        if (staysInside(there[i])) {
            const auto target = target_ / there[i];
            create_directories(target.parent_path(), error);
            copy_file(source / there[i], target, std::filesystem::copy_options::overwrite_existing, error);
        }
        isWhole &= !error;
        // With a version and four files the first gives 25 and the last 100; failed files count
        // too.
        const double percent = 100.0 * i / (there.size() - 1);
        tell({error ? Event::fileFailed : Event::fileDone, percent, there[i], error ? error.message() : ""});
    }
    // After a failure the old version stays on record, so the next start finds a difference again
    // and copies every file once more.
    if (isWhole) std::ofstream(manifest_) << here[0] << '\n' << there[0] << '\n';
    tell({Event::finished});
}
