/*
 * Makes a peaceful bot stop, turn to a player within 5 blocks and greet, then stay quiet for the
 * descriptor's cooldown. BotMove keeps the bot standing until greetingTimer has passed.
 */
namespace Tamberlyn.Game;

/// <summary>Stops and greets a player who comes near.</summary>
public sealed class BotGreetPlayer() : BotAction("Greet")
{
    public const float GreetingSeconds = 3;

    public static readonly BotGreetPlayer Instance = new();

    const float greetDistanceSqr = 25;

    public override void Execute(BotController bot)
    {
        var (memory, descriptor) = (bot.memory, bot.descriptor);
        if (descriptor.behaviour == BotBehaviour.Agressive || memory.isAgressive || Time.Now < memory.nextGreetingAvailable)
            return;
        var isCheckDue = memory.greetFrame == 0;
        // Spreads the search over frames: with greetCheckNFrames at 3 the counter runs 0, 1, 2, 0
        // and only a 0 searches. Max prevents a modulo by zero.
        memory.greetFrame = (memory.greetFrame + 1) % Math.Max(descriptor.greetCheckNFrames, 1);
        if (!isCheckDue)
            return;
        // One greeting ends the search, even with several players near.
        for (var i = PlayerEntity.All.Count - 1; i >= 0; i--)
            if (!PlayerEntity.All[i].PermaInvisible && PlayerEntity.All[i].Transform.Position - memory.Position is var offset && offset.LengthSquared() < greetDistanceSqr)
            {
                (memory.nextGreetingAvailable, memory.greetingTimer, memory.isStanding) = (Time.Now + descriptor.greetingCD, Time.Now + GreetingSeconds, true);
                memory.RotateAt(offset);
                bot.GreetLPC();
                return;
            }
    }
}
