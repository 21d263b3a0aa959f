/*
 * Fixes the platform as compile-time constants, so branches behind a false flag are compiled out.
 */
namespace Tamberlyn.Common;

/// <summary>The build's target platform.</summary>
public static class PlatformUtil
{
    public const bool IsAndroid = false;
    public const bool IsIOS = false;
    public const bool IsPC = true;
    public const bool IsEditor = false;
    public const bool IsNotEditor = !IsEditor;
}
