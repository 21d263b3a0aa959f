/*
 * Holds the errors that the generator reports when a declaration can't be turned into networking
 * code. CreateError gives them a common category and severity, and the reporting code supplies
 * values for the numbered placeholders in order, as CheckRange does with a parameter's name and
 * then a type.
 */
using Microsoft.CodeAnalysis;

namespace Tamberlyn.Session.Generator;

static class Diagnostics
{
    public static readonly DiagnosticDescriptor UnsupportedType = CreateError("TS001", "'{0}' has the type {1}, which can't be sent to other players");
    public static readonly DiagnosticDescriptor MissingHandler = CreateError("TS002", "The remote call '{0}' needs a handler: {1}");
    public static readonly DiagnosticDescriptor NotANetworkBehaviour = CreateError("TS003", "'{0}' needs a class that derives from NetworkBehaviour");
    public static readonly DiagnosticDescriptor MissingParameter = CreateError("TS004", "'{0}' needs a parameter of type {1}");
    public static readonly DiagnosticDescriptor TooManyFields = CreateError("TS005", "'{0}' has {1} networked properties including inherited ones; the limit is 64");
    public static readonly DiagnosticDescriptor InvalidCapacity = CreateError("TS006", "'{0}' has the capacity {1}; it must be 1 to {2}");
    public static readonly DiagnosticDescriptor NeedsObject = CreateError("TS007", "'{0}' is static, so it has no object whose authority could send or receive it");

    /// <summary>
    /// Reported with the element type for an array, since it is the element struct that has to
    /// implement ICallArgument.
    /// </summary>
    public static readonly DiagnosticDescriptor MissingRange = CreateError("TS008", "'{0}' has no range: let {1} implement ICallArgument, so that receivers can check it");
    /// <summary>
    /// InRange is judged by an array's element type but MaxLength by the parameter's own type, so
    /// an int[] may have both.
    /// </summary>
    public static readonly DiagnosticDescriptor InvalidRange = CreateError("TS009", "'{0}' states a range that {1} doesn't have: InRange is for numbers and vectors, MaxLength for strings and arrays");

    static DiagnosticDescriptor CreateError(string id, string text) => new(id, text, text, "Session", DiagnosticSeverity.Error, isEnabledByDefault: true);
}
