namespace Tamberlyn.Game;

/// <summary>Tests whether a pointer is over the UI or over the world behind it.</summary>
public static partial class InterfaceUtil
{
    /// <summary>Always false: in a world the cursor is locked, and the HUD doesn't block aiming.</summary>
    public static bool IsPointerOverUIObject() => false;

    public static bool IsTouchOverUIObjectLobby(Touch touch) => EventSystem.RaycastAll(touch.Position).Count > 0;
}
