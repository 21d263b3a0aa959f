/*
 * Compares the launch count with fixed numbers; IsMoreThanThirdLaunch already holds at a count of
 * 3.
 */
namespace Tamberlyn.Game;

public static partial class LaunchManager
{
    public static bool IsSecondLaunch() => GetLaunchAmount() == 2;

    public static bool IsNotFirstLaunch() => GetLaunchAmount() != 1;

    public static bool IsMoreThanThirdLaunch() => GetLaunchAmount() > 2;
}
