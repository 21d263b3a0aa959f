/*
 * Hides the view by deactivating its scene object, then logs the closing.
 */
namespace Tamberlyn.Game;

public sealed partial class WaitView
{
    public void Close()
    {
        SceneObject.SetActive(false);
        Log.D(isDebug, "WaitView closed");
    }
}
