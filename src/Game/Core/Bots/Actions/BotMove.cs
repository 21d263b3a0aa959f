/*
 * Sets the steering goal for each step, but leaves the movement itself to the memory. A fight
 * drops the path and steers straight at the enemy, while peaceful travel follows waypoints until
 * the target is near enough.
 */
namespace Tamberlyn.Game;

/// <summary>Chooses where the body steers: at the enemy, or along a path to the travel target. <see cref="BotMemory.StepPhysics"/> moves it.</summary>
public sealed class BotMove() : BotAction("Move")
{
    public static readonly BotMove Instance = new();

    /// <summary>In blocks.</summary>
    const float FightDistance = 1;

    /// <summary>
    /// Also ends a trip early, for a stuck or respawned bot.
    /// </summary>
    public static void ForceReachTarget(BotMemory memory)
    {
        memory.ClearPath();
        memory.moveTargetReached = true;
    }

    public override void Execute(BotController bot)
    {
        var memory = bot.memory;
        // Recomputed in each step, so a greeting's stop ends by itself.
        memory.isStanding = memory.greetingTimer > Time.Now;
        if (memory.isAgressive)
            Approach(memory);
        else
            Travel(memory, bot.descriptor);
    }

    static void Approach(BotMemory memory)
    {
        var offset = memory.targetObjectPoint - memory.Position;
        memory.ClearPath();
        // Stops one block short: an enemy 5 blocks away gives a point 4 blocks ahead.
        memory.targetPoint = memory.targetObjectPoint - Steering.Normalize(offset) * FightDistance;
        memory.RotateAt(offset);
        // Or-assignment keeps a stop that a running greeting has already set.
        memory.isStanding |= offset.LengthSquared() < FightDistance * FightDistance;
    }

    static void Travel(BotMemory memory, BotDescriptor descriptor)
    {
        if (memory.IsPathFinished && memory.IsPathStale)
            memory.FindWaypointsToTargetPoint(memory.ClampTargetPointDistance(descriptor.maxPathDistanceSqr));
        memory.MovingToTarget(memory.destination);
        if (Vector3.DistanceSquared(memory.Position, memory.targetObjectPoint) < descriptor.destinationThresholdSqr)
            ForceReachTarget(memory);
    }
}
