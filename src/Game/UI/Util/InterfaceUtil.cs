namespace Tamberlyn.Game;

/// <summary>Tells whether a pointer means the interface or the world behind it.</summary>
public static class InterfaceUtil
{
    /// <summary>Always false: in a world the cursor is locked, and what lies over it lets the aim through.</summary>
    public static bool IsPointerOverUIObject() => false;

    public static bool IsTouchOverUIObject(Touch touch) => false;

    public static bool IsTouchOverUIObjectLobby(Touch touch) => EventSystem.RaycastAll(touch.Position).Count > 0;

    public static bool IsPointerOverUIObjectLobby() => Input.Touches.Count > 0 && IsTouchOverUIObjectLobby(Input.Touches[0]);

    /// <summary>What lies under the first finger, the front first; null without one.</summary>
    public static IReadOnlyList<Graphic>? GetPointerOverUIResults() =>
        Input.Touches.Count > 0 ? EventSystem.RaycastAll(Input.Touches[0].Position) : null;
}
