/*
 * Measures progress as horizontal distance from stuckPoint, and ends the trip through BotMove when
 * the timer runs out before the bot has got far enough.
 */
namespace Tamberlyn.Game;

/// <summary>Gives up the travel target when the bot makes no progress.</summary>
public sealed class BotStuckHandle() : BotAction("StuckHandle")
{
    public static readonly BotStuckHandle Instance = new();

    public override void Execute(BotController bot)
    {
        var (memory, settings) = (bot.memory, BotsDatabase.Instance);
        if (memory.isAgressive)
            return;
        var distance = memory.GetHorizontalDistance(memory.stuckPoint);
        // The threshold is a squared distance: a value of 4 asks for 2 blocks. Reaching it moves
        // the reference point here and restarts the timer.
        if (distance * distance >= settings.stuckThreshold)
            (memory.stuckTImer, memory.stuckPoint) = (0, memory.Position);
        else if ((memory.stuckTImer += Time.Delta) > settings.stuckTimer)
        {
            memory.stuckTImer = 0;
            BotMove.ForceReachTarget(memory);
        }
    }
}
