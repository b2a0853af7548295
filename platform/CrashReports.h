#pragma once

#include <map>
#include <mutex>
#include <string>

// What a desktop keeps for whoever looks into a crash: "crash_reports.txt" in the player's data folder tells what the
// program did until then, line by line, and with each exception and crash what the keys say. The file of the run before
// stands beside it. Any thread may write.
class CrashReports {
public:
    CrashReports() = default;
    ~CrashReports();
    CrashReports(const CrashReports&) = delete;
    CrashReports& operator=(const CrashReports&) = delete;

    void SetKey(const std::string& key, const std::string& value);
    void Write(const std::string& line);
    void Record(const std::string& exception);

private:
    void Open();

    std::mutex m_mutex;
    std::map<std::string, std::string> m_keys;
    int m_file = -1;
    std::size_t m_size = 0;
};
