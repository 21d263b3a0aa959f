/*
 * Gives read access to the amount through a method.
 */
namespace Tamberlyn.World;

public sealed partial class Currency
{
    public int GetAmount() => amount;
}
