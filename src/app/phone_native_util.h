#pragma once
#include <string>

// Facts about the device that the client runs on.
namespace PhoneNativeUtil {

long long GetPhoneRawSize();  // a figure for the memory; −1 when it isn't known
std::string GetOSVersion();
std::string GetPhoneModel();
// A row of the table "DisplayQuality": how much the device can draw.
std::string GetPhoneGraduation();
int GetDeviceOrientation();  // 1: the notch is left
bool IsAndroidNotchEnable();
int GetNotchHeight();  // in pixels
std::string GetDeviceId();
int GetiOSCPUCoreCount();

// --- nothing in the game calls these
long long GetFreeDiskSpace();
void GetCpuHZ();  // writes the processor's figures to the log

}  // namespace PhoneNativeUtil
