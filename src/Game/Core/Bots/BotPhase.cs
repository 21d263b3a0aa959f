namespace Tamberlyn.Game;

/// <summary>A bot's overall behaviour: the actions that it runs in each step. One object serves all bots.</summary>
public abstract class BotPhase(string name)
{
    public readonly string phaseName = name;

    /// <summary>Runs when a master begins to simulate the bot.</summary>
    public abstract void Prepare(BotController bot);

    public abstract void Execute(BotController bot);

    public virtual bool ValidatePhase(BotController bot) => !bot.stateData.IsDead;
}
