/*
 * Keeps one total per name in a map, whose entries stay in place, so a sample's reference remains
 * valid while other names are added.
 */
#include "host/frame/ProfileSample.h"

#include <map>
#include <string>

namespace Host {
namespace {

double& TotalOf(std::string_view name) {
    static std::map<std::string, double, std::less<>> totals;
    const auto found = totals.find(name);
    return found != totals.end() ? found->second : totals.emplace(name, 0).first->second;
}

}  // namespace

ProfileSample::ProfileSample(std::string_view name) : m_total(TotalOf(name)) {}

double ProfileSample::Total(std::string_view name) {
    return TotalOf(name);
}

}  // namespace Host
