namespace Tamberlyn.Game;

public static partial class ConsentDialog
{
    /// <summary>Completes when the player answers; immediately if an answer is already saved.</summary>
    public static Task Request() => IsNeedShow() ? Ask() : Task.CompletedTask;
}
