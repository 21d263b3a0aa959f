namespace Tamberlyn.Game;

public static partial class ViewFadeUtil
{
    /// <summary>Fades out, then in again.</summary>
    public static void FadeTransition(Component owner, Action? action = null) => FadeHide(owner, () => FadeShow(owner, action));
}
