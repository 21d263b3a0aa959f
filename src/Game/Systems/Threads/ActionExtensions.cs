namespace Tamberlyn.Game;

public static class ActionExtensions
{
    /// <summary>Runs the action on the main thread in a later frame, whatever thread this is; its error is reported there.</summary>
    public static void SafeInvoke(this Action? action) => MainThread.EnqueueIfExist(action);
}
