namespace Tamberlyn.Game;

/// <summary>Tests whether a pointer is over the UI or over the world behind it.</summary>
public static class InterfaceUtil
{
    /// <summary>Always false: in a world the cursor is locked, and the HUD doesn't block aiming.</summary>
    public static bool IsPointerOverUIObject() => false;

    public static bool IsTouchOverUIObject(Touch touch) => false;

    public static bool IsTouchOverUIObjectLobby(Touch touch) => EventSystem.RaycastAll(touch.Position).Count > 0;

    public static bool IsPointerOverUIObjectLobby() => Input.Touches.Count > 0 && IsTouchOverUIObjectLobby(Input.Touches[0]);

    /// <summary>The graphics under the first touch, front to back; null if there is no touch.</summary>
    public static IReadOnlyList<Graphic>? GetPointerOverUIResults() =>
        Input.Touches.Count > 0 ? EventSystem.RaycastAll(Input.Touches[0].Position) : null;
}
