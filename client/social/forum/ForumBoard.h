#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace engine {
class ScrollView;
class Table;
class TextInput;
} // namespace engine

namespace game {

class UserForumSlot;
struct UserForumData;
struct UserForumInformation;

// Base of the boards about heroes and stages: loads ten posts at a time, writes and deletes posts.
class ForumBoard : public Component {
public:
    // Set by the template.
    Ref<ScrollView> forumListScroll;
    Ref<Table> forumListTable;
    Ref<UserForumSlot> baseSlot; // copied for each post
    Ref<Object> moreShowBtn;     // copied below the last post if there are more
    Ref<TextInput> CommentInput;

    void OnMoreShowForum();
    void OnWrite();
    void OnDelete(UserForumSlot* row);
    void BringToFront();

protected:
    virtual int64_t ContentId() const = 0;
    virtual void ShowSummary(const UserForumInformation& summary) {}
    void ShowBoard(); // loads the board from its first post

private:
    Task<> RefreshForum(int number);
    Task<> ProcessWrite(std::string message);
    Task<> ProcessDelete(int64_t post);

    std::vector<Ref<Object>> rows;
    Ref<Object> more;
    int startNum = 0;
    int boardNumber = 0; // grows with each opened board: late answers for earlier boards are dropped
    bool isWorking = false;
};

} // namespace game
