namespace Tamberlyn.Game;

/// <summary>A window with a list that is loaded from the game services, which may fail or never answer.</summary>
public abstract class GameServicesWindow : PopupWindow
{
    /// <summary>Identifies the latest request, so that a slow answer does not replace a newer one.</summary>
    int requestNumber;

    protected IGameServices Services { get; set; } = null!;

    /// <summary>The parent of the entries.</summary>
    protected Transform List { get; set; } = null!;

    /// <summary>Shows the state of the request; the subclass may replace its text when it fills the list.</summary>
    protected Text Status { get; set; } = null!;

    /// <summary>Empties the list and calls <paramref name="fill"/> with the answer, unless the window has closed.</summary>
    protected async Task Load<T>(Func<Task<T>> request, Action<T> fill)
    {
        var number = ++requestNumber;
        MenuFrame.Clear(List);
        Status.Localize(static texts => texts.loading);
        T answer;
        try
        {
            answer = await request().WaitAsync(PlatformService.StartTimeout);
        }
        catch (Exception error)
        {
            Log.Warning($"The game services did not answer: {error.Message}");
            if (IsCurrent())
                Status.Localize(static texts => texts.gameServicesUnavailable);
            return;
        }
        if (IsCurrent())
            fill(answer);

        bool IsCurrent() => this.Exists() && number == requestNumber;
    }
}
