namespace Tamberlyn.Game;

public static partial class InterfaceUtil
{
    public static bool IsTouchOverUIObject(Touch touch) => false;

    public static bool IsPointerOverUIObjectLobby() => Input.Touches.Count > 0 && IsTouchOverUIObjectLobby(Input.Touches[0]);

    /// <summary>The graphics under the first touch, front to back; null if there is no touch.</summary>
    public static IReadOnlyList<Graphic>? GetPointerOverUIResults() =>
        Input.Touches.Count > 0 ? EventSystem.RaycastAll(Input.Touches[0].Position) : null;
}
