namespace Tamberlyn.Game;

/// <summary>An amount that is used up in bursts and refills steadily.</summary>
sealed class Allowance(int capacity, int refillPerMinute)
{
    float available = capacity;
    float refilledAt;

    /// <summary>Takes all of the amount or nothing.</summary>
    public bool TryTake(int amount)
    {
        available = Math.Min(capacity, available + (Time.Now - refilledAt) * refillPerMinute / 60);
        refilledAt = Time.Now;
        if (amount > available)
            return false;
        available -= amount;
        return true;
    }

    /// <summary>Takes an amount that is known only afterwards. What was missing is refilled first.</summary>
    public void Take(int amount) => available -= amount;
}
