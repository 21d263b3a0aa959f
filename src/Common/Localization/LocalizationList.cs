/*
 * Keeps words in one public array per language, each empty until assigned, and joins them without
 * regard to the current language.
 */
namespace Tamberlyn.Common;

/// <summary>A word list for each language.</summary>
public sealed class LocalizationList
{
    public string[] en = [];
    public string[] fr = [];
    public string[] de = [];
    public string[] pt = [];
    public string[] ru = [];
    /// <summary>
    /// Spanish, though its locale code is "es".
    /// </summary>
    public string[] sp = [];
    public string[] it = [];
    public string[] id = [];
    public string[] hi = [];
    public string[] ar = [];
    public string[] vi = [];
    public string[] th = [];
    public string[] tr = [];
    public string[] ja = [];
    public string[] uk = [];

    /// <summary>
    /// Builds a new array on each call, so a word listed under two languages appears twice.
    /// </summary>
    public string[] GetAll() => [.. en, .. fr, .. de, .. pt, .. ru, .. sp, .. it, .. id, .. hi, .. ar, .. vi, .. th, .. tr, .. ja, .. uk];
}
