namespace Tamberlyn.Common;

public static class ActionExtensions
{
    /// <summary>Queues the action for the main thread, even when called on it. Exceptions are logged and reported there.</summary>
    public static void SafeInvoke(this Action? action) => MainThread.EnqueueIfExist(action);
}
