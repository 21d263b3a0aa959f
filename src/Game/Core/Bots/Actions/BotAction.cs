namespace Tamberlyn.Game;

/// <summary>One part of a bot's simulation step. One object serves all bots; their state is in <see cref="BotMemory"/>.</summary>
public abstract class BotAction(string name)
{
    public readonly string actionName = name;

    public abstract void Execute(BotController bot);
}
