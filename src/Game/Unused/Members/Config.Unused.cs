/*
 * Static shortcuts to the app identifiers and ad switches, read from Instance at each access.
 */
namespace Tamberlyn.Game;

public sealed partial class Config
{
    public static string androidIdentifier => Instance.androidId;

    public static string appleIdentifier => Instance.appleId;

    public static bool EditorAdsEnable => Instance.editorAdsEnable;

    public static bool IOSAdsEnable => Instance.iosAdsEnable;
}
