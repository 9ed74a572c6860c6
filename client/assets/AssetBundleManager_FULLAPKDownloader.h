#pragma once

#include "client/assets/AssetBundle_StreamedDownloadManager.h"

namespace game {

// Downloads a file in one piece and reports only the end.
class AssetBundleManager_FULLAPKDownloader : public AssetBundle_StreamedDownloadManager {
public:
    Task<> Download(std::string address, int64_t size, Response response) override;
};

} // namespace game
