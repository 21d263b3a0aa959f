namespace Tamberlyn.Game;

/// <summary>What the <see cref="TutorialOverlay"/> shows for one step, and the conditions that end the step.</summary>
/// <param name="name">The object name of the speech bubble, for drives.</param>
/// <param name="text">Null for no bubble, when the screen explains itself.</param>
public sealed class TutorialStep(string name, TextSource? text = null)
{
    readonly List<(Func<bool> Condition, Action Next)> transitions = [];

    public string Name => name;
    public TextSource? Text => text;

    /// <summary>Finds the control to point at. Called again while the control is missing or hidden.</summary>
    public Func<Component?>? Target { get; init; }

    /// <summary>Dims and blocks the whole screen except the target, and frees the cursor.</summary>
    public bool IsModal { get; init; }

    /// <summary>A region that stays clickable in a modal step, along with the target.</summary>
    public RectTransform? OpenArea { get; init; }

    /// <summary>Drawn as key caps below the text.</summary>
    public KeyBinding[] Keys { get; init; } = [];

    /// <summary>Buttons in the bubble. A single one also reacts to Enter.</summary>
    public (string Name, TextSource Caption, Action OnClick)[] Buttons { get; init; } = [];

    /// <summary>From 0 to 1; adds a progress bar to the bubble.</summary>
    public Func<float>? Progress { get; init; }

    /// <summary>Runs every frame of the step.</summary>
    public Action? OnFrame { get; init; }

    /// <summary>Ends the step and calls <paramref name="next"/> once the condition holds. Earlier conditions win.</summary>
    public TutorialStep When(Func<bool> condition, Action next)
    {
        transitions.Add((condition, next));
        return this;
    }

    internal Action? FindTransition()
    {
        foreach (var (condition, next) in transitions)
            if (condition())
                return next;
        return null;
    }
}
